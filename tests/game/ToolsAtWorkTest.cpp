#include <doctest/doctest.h>

#include "game/Scripts/GUI/Windows/Production/UIGarbageInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityGarbage.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "tests/game/TestTown.h"

namespace {

struct ToolTown : TestTown {
    ToolTown() {
        Items().AddItem(Stack("shovel", 2), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck,
                        DisplayType::Hidden);
        const EntityData* row = EntityDatabase::instance()->Item("boulder");
        boulder = static_cast<EntityGarbage*>(EntityBase::Create(row, {15.5f, 0, 10.5f}));
        Frames(20);
    }
    Ref<EntityGarbage> boulder;
    bool IsAtWork() { return Scenes::FindAnywhere("shovel_at_work(Clone)"); }
};

}  // namespace

TEST_CASE_FIXTURE(ToolTown, "A tool is seen at work, and nothing else is done to the boulder meanwhile") {
    GameCamera::instance()->ShowInstant(boulder->ViewObjectWorldPosition());
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Normal, true);
    auto map = boulder->GetData<ComponentMapObjectData>();
    CHECK(map->IsClickable());
    REQUIRE(boulder->Collect(false));
    CHECK(boulder->Lives == 1);
    Frames(45);
    Picture("tool_at_work");
    CHECK(IsAtWork());
    CHECK_FALSE(map->IsClickable());
    CHECK_FALSE(boulder->Collect(false));
    Frames(200);
    CHECK_FALSE(IsAtWork());
    CHECK(map->IsClickable());
    CHECK(boulder->Collect(false));
    Frames(300);
    CHECK_FALSE(boulder);
}

TEST_CASE_FIXTURE(ToolTown, "A tool stops when the player leaves the town") {
    REQUIRE(boulder->Collect(false));
    Frames(20);
    Player::Current()->Entities->BeforeDeserialize();
    CHECK_FALSE(boulder);
    Frames(300);
    CHECK_FALSE(IsAtWork());
}

TEST_CASE_FIXTURE(ToolTown, "What needs one blow more says so, and a tap on that leads to the tool") {
    for (const char* name : {"boulder", "crag", "old_tree", "old_pine"}) {
        CAPTURE(name);
        const EntityData* row = EntityDatabase::instance()->Item(name);
        auto* obstacle = static_cast<EntityGarbage*>(EntityBase::Create(row, {13.5f, 0, 10.5f}));
        Frames(20);
        GameCamera::instance()->ShowInstant(obstacle->ViewObjectWorldPosition());
        SceneObject* sign = obstacle->ViewGameObject()->FindChild("Sign");
        CHECK(sign->LocalScale().y == 0);
        REQUIRE(obstacle->Collect(true));
        Frames(400);
        Picture("one_blow_more_" + std::string(name));
        REQUIRE(sign->LocalScale().y > 0);
        // On its upper edge, too.
        TapAt(OnScreen(sign->GetChild(0)->Position() + Vector3(0, 0.4f, 0)));
        CHECK(GUIManager::IsWindowOpened<UIGarbageInterface>());
        GUIManager::CloseAllWindows(true);
        REQUIRE(obstacle->Collect(true));
        Frames(20);
        CHECK(sign->LocalScale().y == 0);
        Frames(300);
    }
}
