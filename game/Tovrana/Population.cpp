#include "game/Tovrana/Population.h"

#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/Player.h"

namespace {

void OnCreate(EntityBase* entity) {
    if (auto* unlockable = dynamic_cast<EntityDatabase::IUnlockable*>(entity)) {
        unlockable->OnRepaired.Add(
            entity, [entity](EntityDatabase::IUnlockable*) { Population::OnEntityAppear(entity, 1); });
    }
    Population::OnEntityAppear(entity, 1);
}
void OnDestroyed(EntityBase* entity, bool isClearing) {
    if (!isClearing) Population::OnEntityAppear(entity, -1);
}

void ForbidCrowding(const EntityData* type, bool& canBuy, std::string& message) {
    int added = Population::GetPopulationInfo(type).Value;
    if (added <= 0) return;
    const Population& town = *Player::Current()->Population;
    if (town.population() + added + Population::IncompletePopulationInfo().Value <= town.Limit()) return;
    canBuy = false;
    message = "FailPopulationLimit";
}

}  // namespace

void Population::InitStatics() {
    EntityBase::OnEntityCreate.Add(&OnCreate);
    EntityBase::OnEntityDestroy.Add(&OnDestroyed);
    EntityData::OnCanBuy.Add(&ForbidCrowding);
}

void Population::OnWake() {
    OnValuesChanged.Add(this, [this] { OnValuesGlobalChanged(this); });
}

void Population::SetValue(int number) {
    value = number;
    OnValuesChanged();
}

void Population::SetLimit(int number) {
    limit = number;
    OnValuesChanged();
}

Population::PopulationInfo Population::GetPopulationInfo(const EntityData* type) {
    if (!type) return {};
    return {FilterValues::GetValue(type, "population", 0), FilterValues::GetValue(type, "maxPopulation", 0)};
}

Population::PopulationInfo Population::IncompletePopulationInfo() {
    PopulationInfo sum;
    for (EntityBuilder* site : Player::Current()->Entities->GetEntities<EntityBuilder>())
        sum = sum + GetPopulationInfo(site->Entity());
    return sum;
}

void Population::OnEntityAppear(EntityBase* entity, int multiplier) {
    auto* unlockable = dynamic_cast<EntityDatabase::IUnlockable*>(entity);
    if (unlockable && !unlockable->IsRepaired()) return;
    PopulationInfo info = GetPopulationInfo(entity->EntityData());
    if (!info.isFilled()) return;
    Population& town = *entity->GetPlayer()->Population;
    // Its number may change while it lives.
    ObjectHandle handle = entity->Handle();
    std::uint64_t key = std::uint64_t(handle.generation) << 32 | handle.slot;
    bool changes = multiplier > 0 ? town.counted.insert(key).second : town.counted.erase(key) > 0;
    if (!changes) return;
    town.limit += multiplier * info.Limit;
    town.value += multiplier * info.Value;
    town.OnValuesChanged();
    if (multiplier * info.Limit > 0) OnLimitUP(info.Limit);
    (multiplier * info.Value > 0 ? OnValuesUP : OnValuesDown)(info.Value);
}

void Population::BeforeDeserialize() {
    value = 0;
    limit = LimitStart;
    counted.clear();
    OnValuesChanged();
}
