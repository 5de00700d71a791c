#include <doctest/doctest.h>

#include "engine/interface/Label.h"
#include "game/Scripts/GUI/DropContainer.h"
#include "game/Scripts/GUI/HUD.h"
#include "game/Scripts/GUI/UIMainInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/PlayerExperience.h"
#include "tests/game/TestTown.h"

namespace {

std::string Counter(const std::string& path) {
    return Scenes::Find("Interface/HUD/" + path + "/Amount")->GetComponent<Label>()->text;
}

}  // namespace

TEST_CASE("pictures") {
    TestTown town;
    town.Picture("start");
    auto house = Player::Current()->Entities->GetEntity("bakery");
    REQUIRE(house);
    town.Items().AddItem(Stack("bread", 5), house->ViewGameObject(), StatisticTag::DROP);
    town.Items().AddItem(Stack("coin", 50), house->ViewGameObject(), StatisticTag::DROP);
    town.Items().AddItem(Stack("experience", 12), house->ViewGameObject(), StatisticTag::DROP);
    for (int i = 0; i < 12; ++i) {
        town.Frames(11);
        town.Picture("fly" + std::to_string(i));
    }
    CHECK(Counter("Right/Coins") == "650");
    CHECK(town.errors == "");
}
