#include "game/Tovrana/Population.h"

#include "sdk/Scripts/Database/FilterValues.h"
#include "tests/sdk/ItemsTown.h"

namespace {

struct Citizens : ItemsTown {
    Population& people = *player->Population;
    std::string notices;

    Citizens() {
        auto note = [this](const char* what) {
            return [this, what](int count) { notices += what + std::to_string(count) + " "; };
        };
        Population::OnValuesUP.Add(player, note("up "));
        Population::OnValuesDown.Add(player, note("down "));
        Population::OnLimitUP.Add(player, note("limit "));
    }
    EntityData* Type(const char* name, int population, int maxPopulation) {
        auto* values = Create<FilterValuesLocalData>();
        Content::Add(values);
        if (population) values->SetValue("population", population);
        if (maxPopulation) values->SetValue("maxPopulation", maxPopulation);
        EntityData* type = Row(name);
        type->GetSettings<ComponentFilterSettings>()->FilterDataLocal = {values};
        return type;
    }
    void CheckTown(int population, int limit, const char* told) {
        CHECK(people.population() == population);
        CHECK(people.Limit() == limit);
        CHECK(std::exchange(notices, "") == told);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Citizens, "buildings bring citizens and room for them, and take them along") {
    CheckTown(0, 100, "");
    EntityBase* house = Build(Type("house", 5, 0));
    CheckTown(5, 100, "up 5 ");
    EntityBase* bakery = Build(Type("bakery", 0, 20));
    CheckTown(5, 120, "limit 20 down 0 ");
    house->Destroy(false, true);
    CheckTown(0, 120, "down 5 ");
    bakery->Destroy(false, true);
    CheckTown(0, 100, "down 0 ");
}

TEST_CASE_FIXTURE(Citizens, "a ruin counts once it is repaired, and only once") {
    Ruin* ruin = BuildRuin(Type("house", 3, 0));
    CheckTown(0, 100, "");
    ruin->isRepaired = true;
    ruin->OnRepaired(ruin);
    CheckTown(3, 100, "up 3 ");
    ruin->OnRepaired(ruin);
    CheckTown(3, 100, "");
    ruin->Destroy(false, true);
    CheckTown(0, 100, "down 3 ");
}

TEST_CASE_FIXTURE(Citizens, "a town that is loaded again has as many citizens") {
    EntityData* type = Type("house", 5, 10);
    Build(type);
    Build(type);
    JsonObject saved = player->Entities->Serialize();
    for (int load = 0; load < 2; ++load) {
        people.BeforeDeserialize();
        player->Entities->BeforeDeserialize();
        player->Entities->Deserialize(saved);
        CHECK(people.population() == 10);
        CHECK(people.Limit() == 120);
    }
}
