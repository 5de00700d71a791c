#include <doctest/doctest.h>

#include <filesystem>
#include <set>
#include <utility>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/WholeFile.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityID.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "tests/game/TestTown.h"

namespace {

struct ContentAlone : TestGame {
    ContentAlone() : TestGame("content") {}
};

}  // namespace

// The tests of the town pass over what this one tells.
TEST_CASE_FIXTURE(ContentAlone, "all content can be read") {
    for (const auto& file : std::filesystem::directory_iterator("content/scenes")) {
        for (SceneObject* tree : Content::BuildScene(file.path().stem())) DestroyNow(tree);
    }
}

TEST_CASE("every link leads somewhere") {
    TestTown town;
    for (const ItemData* item : Content::All<ItemData>()) {
        CAPTURE(item->name);
        CHECK(item->icon);
        CHECK(item->Category != ItemCategory::None);
        CHECK(Language::Has(item->name));
    }
    for (const EntityData* row : Content::All<EntityData>()) {
        CAPTURE(row->name);
        CHECK(row->prefab);
        CHECK(row->GetBehaviour());
        CHECK(row->icon);
        // A row that says nothing of the shop is sold for nothing.
        for (const EntityBuildData& pack : row->shopPacks) CHECK(pack.price > 0);
        if (!row->shopPacks.empty()) CHECK(Language::Has(row->name));
    }
    // Why the shop may refuse what it shows.
    for (const EnumMember& reason : enumMembers<EntityData::CanBuyResult>) {
        CAPTURE(reason.name);
        CHECK((reason.value <= int(EntityData::CanBuyResult::FailNotBuyable) || Language::Has(reason.name)));
    }
    for (const EntityDefaultRecord& record : EntitiesController::Defaults()) {
        CAPTURE(record.ID);
        CHECK(record.Entity);
        CHECK(EntityID::GetDefault(record.ID));
    }
}

TEST_CASE("no coin and no second makes anything dearer by more than a gem") {
    TestTown town;
    int before = 0;
    auto rises = [&before](int price) {
        int step = price - std::exchange(before, price);
        return step >= 0 && step <= 1;
    };
    for (int coins = 1; coins <= 20000; ++coins) REQUIRE_MESSAGE(rises(GamePricing::CoinPrice(coins)), coins);
    before = 0;
    for (int left = 1; left <= 86400; ++left)
        REQUIRE_MESSAGE(rises(GamePricing::SpeedUpPrice(Clocks::time + left)), left);
}

TEST_CASE("nothing that stands in the town from the start shares its identity") {
    TestTown town;
    std::set<std::uint16_t> seen;
    for (const EntityDefaultRecord& record : EntitiesController::Defaults()) {
        CHECK_MESSAGE(seen.insert(record.ID).second, record.Entity->name, " ", record.ID);
    }
}

TEST_CASE("whatever a newcomer stores can be taken out of the shop again") {
    TestTown town;
    EntitiesController& entities = *Player::Current()->Entities;
    for (const Ref<EntityBase>& entity : std::vector(entities.GetEntities())) {
        auto map = entity->GetData<ComponentMapObjectData>();
        if (map && map->Storeable) entities.AddEntityInStorage(entity);
    }
    CHECK(entities.GetEntitiesInStorage().size() > 20);
    for (const EntityData* row : entities.GetEntitiesInStorage())
        CHECK_MESSAGE(row->CanBuy() == EntityData::CanBuyResult::Success, row->name);
}

TEST_CASE("every level brings something that a new town hasn't got yet") {
    TestTown town;
    for (int level = 2; level <= int(PlayerExperience::instance()->levels.size()); ++level) {
        CAPTURE(level);
        Player::Current()->SetLevel(level);
        EntityDatabase::NewsReport news = EntityDatabase::GetNews(level);
        CHECK(news.NewEntities.size() + news.Unlocked.size() + news.IncreasedCapacity.size() > 0);
        for (const EntityData* row : news.NewEntities) {
            CAPTURE(row->name);
            if (row->name == "cow")
                EntityBase::Create(EntityDatabase::instance()->Item("cow_pasture"), {20, 0, 3});
            CHECK(row->CanBuy() == EntityData::CanBuyResult::Success);
        }
    }
}

TEST_CASE("every language has the same texts") {
    auto keys = [](const std::filesystem::path& path) {
        std::string text = Content::Text("Languages/" + path.stem().string()).value();
        std::set<std::string> found;
        for (std::size_t at = text.find("name=\""); at != std::string::npos;
             at = text.find("name=\"", at + 1)) {
            found.insert(text.substr(at + 6, text.find('"', at + 6) - at - 6));
        }
        return found;
    };
    TestTown town;
    std::set<std::string> english = keys("EN_Google Sheets.txt");
    // Whoever looks one up asks for it in small letters.
    for (const std::string& key : english) CHECK(key == Text::Lower(key));
    for (const auto& file : std::filesystem::directory_iterator("content/Languages")) {
        if (file.path().extension() != ".txt") continue;
        CAPTURE(file.path().string());
        CHECK(keys(file.path()) == english);
    }
}

// Whatever stands in a file, reading it ends in faults and never in a crash.
TEST_CASE("damaged content is reported") {
    TestTown town;
    town.ExpectError("damaged:");
    std::vector<std::string> texts;
    for (const char* name :
         {"templates/dialog.town", "templates/player.town", "database/entities.town", "scenes/town.town"}) {
        texts.push_back(WholeFile::Read(std::string("content/") + name).value());
    }
    Random::Seed(7);
    int faulty = 0;
    for (int round = 0; round < 60; ++round) {
        std::string text = texts[std::size_t(round) % texts.size()];
        text.resize(std::size_t(Random::Range(100, int(std::min<std::size_t>(text.size(), 20000)))));
        for (int change = 0; change < 12; ++change) {
            std::size_t place = std::size_t(Random::Range(0, int(text.size())));
            constexpr std::string_view odd = "\n -\"#|9\xFFx.";
            text[place] = odd[std::size_t(Random::Range(0, int(odd.size())))];
        }
        Scenes::Clear();
        Content::Clear();
        faulty += !Content::Read(text, "damaged");
    }
    CHECK(faulty > 50);
}
