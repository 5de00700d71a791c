#include <doctest/doctest.h>

#include <filesystem>
#include <set>

#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityID.h"
#include "tests/game/TestTown.h"

TEST_CASE("all content can be read, and every link leads somewhere") {
    TestTown town;
    for (const auto& file : std::filesystem::directory_iterator("content/scenes")) {
        for (SceneObject* tree : Content::BuildScene(file.path().stem())) DestroyNow(tree);
    }
    for (const std::string& fault : Content::Faults()) FAIL_CHECK(fault);

    for (const ItemData* item : Content::All<ItemData>()) {
        CAPTURE(item->name);
        CHECK(item->icon);
        CHECK(item->Category != ItemCategory::None);
    }
    for (const EntityData* row : Content::All<EntityData>()) {
        CAPTURE(row->name);
        CHECK(row->prefab);
        CHECK(row->GetBehaviour());
        CHECK(row->icon);
    }
    for (const EntityDefaultRecord& record : EntitiesController::Defaults()) {
        CAPTURE(record.ID);
        CHECK(record.Entity);
        CHECK(EntityID::GetDefault(record.ID));
    }
}

TEST_CASE("every language has the same texts") {
    auto keys = [](const std::filesystem::path& path) {
        std::string text;
        REQUIRE(Content::Text("Languages/" + path.stem().string(), text));
        std::set<std::string> found;
        for (std::size_t at = text.find("name=\""); at != std::string::npos; at = text.find("name=\"", at + 1)) {
            found.insert(text.substr(at + 6, text.find('"', at + 6) - at - 6));
        }
        return found;
    };
    TestTown town;
    std::set<std::string> english = keys("EN_Google Sheets.txt");
    for (const auto& file : std::filesystem::directory_iterator("content/Languages")) {
        if (file.path().extension() != ".txt") continue;
        CAPTURE(file.path().string());
        CHECK(keys(file.path()) == english);
    }
}
