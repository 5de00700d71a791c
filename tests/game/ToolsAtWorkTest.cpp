#include <doctest/doctest.h>

#include <algorithm>

#include "engine/interface/Label.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Production/UIGarbageInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityGarbage.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "tests/game/TestTown.h"

namespace {

struct ToolTown : TestTown {
    ToolTown() {
        OwnShovels(1);
        const EntityData* row = EntityDatabase::instance()->Item("boulder");
        boulder = static_cast<EntityGarbage*>(EntityBase::Create(row, {15.5f, 0, 10.5f}));
        Frames(20);
    }
    void OwnShovels(int count) {
        Items().RemoveItem(Stack("shovel", Items().ItemCount("shovel")), nullptr, StatisticTag::DEBUG);
        Items().AddItem(Stack("shovel", count), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck,
                        DisplayType::Hidden);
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
    OwnShovels(1);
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
        // Before the first one the tray says that it takes two.
        REQUIRE(GUIManager::OpenEntityInterface(obstacle));
        Frames(30);
        Picture("two_blows_" + std::string(name));
        auto cell = UIFeedBase::GetItemObject(nullptr, true)->GetComponent<ItemPrefab>();
        CHECK(cell->countText->text.ends_with("/2"));
        GUIManager::CloseAllWindows(true);
        int tool = obstacle->ItemRequired->id;
        Items().RemoveItem(tool, Items().ItemCount(tool), nullptr, StatisticTag::DEBUG);
        Items().AddItem(tool, 1, nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck, DisplayType::Hidden);
        REQUIRE(obstacle->Collect(false));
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

TEST_CASE_FIXTURE(ToolTown, "Of two boulders under one fingertip the tool means the tapped one") {
    auto* before = static_cast<EntityGarbage*>(
        EntityBase::Create(boulder->EntityData(), boulder->ViewObjectWorldPosition() + Vector3(1, 0, 1)));
    Ref<GameCamera> camera = GameCamera::instance();
    camera->Zoom(GameCamera::ZoomLevel::Far, true);
    camera->ShowInstant(boulder->ViewObjectWorldPosition());
    Frames(20);
    Vector2 both = OnScreen(before->ViewObjectWorldPosition() + Vector3(0, 0.5f, 0));
    REQUIRE(camera->GetScreenPointObject(camera->camera()->ScreenRay({both.x, 720 - both.y}), 0) ==
            before->ViewGameObject());
    REQUIRE(GUIManager::OpenEntityInterface(boulder));
    Frames(30);
    Press(MiddleOf(UIFeedBase::GetItemObject(nullptr, true)));
    Frames(3);
    Move(both);
    Frames(20);
    Release(both);
    Frames(5);
    CHECK(boulder->Lives == 1);
    CHECK(before->Lives == 2);
}

TEST_CASE_FIXTURE(ToolTown, "What goes in one go is whole when the work begins") {
    OwnShovels(2);
    REQUIRE(boulder->Collect(false));
    Frames(5);
    CHECK(boulder->ViewGameObject()->FindChild("Model/Picture")->LocalScale().x == 1);
}

TEST_CASE_FIXTURE(ToolTown, "Who lifts one of too few tools is told how many it takes") {
    GameCamera::instance()->ShowInstant(boulder->ViewObjectWorldPosition());
    for (int shovels : {2, 1}) {
        CAPTURE(shovels);
        OwnShovels(shovels);
        REQUIRE(GUIManager::OpenEntityInterface(boulder));
        Frames(30);
        Press(MiddleOf(UIFeedBase::GetItemObject(nullptr, true)));
        Frames(3);
        Move({640, 20});
        Frames(3);
        CHECK((SoaringText::instance()->text->text == "It takes 2 blows") == (shovels < 2));
        Release({640, 20});
        GUIManager::CloseAllWindows(true);
        Frames(60);
    }
}
