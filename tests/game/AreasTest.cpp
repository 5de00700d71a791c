#include <doctest/doctest.h>

#include "engine/interface/Canvas.h"
#include "engine/interface/Label.h"
#include "engine/view/MeshRenderer.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Customers/UIFeedMermaid.h"
#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"
#include "game/Tovrana/Entities/Behaviours/EntityStaticUnblocked.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Highlighting/AreaHighlight.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Zones/AreaInfoByOrder.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

struct LandTown : TestTown {
    LandTown() {
        Frames(120);
        Player::Current()->SetLevel(9);
        Items().AddItem(Stack("coin", 20000), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
        Frames(60);
    }
    Area& Land(int index) { return *AreaManager::GetArea(index); }
    int Coins() { return Items().Coins()->Count; }
};

}  // namespace

TEST_CASE_FIXTURE(LandTown, "Land is offered by a tap, bought, and stays open after a restart") {
    GameCamera::instance()->ShowInstant({27, 0, 17});
    GameCamera::instance()->SetZoom(1);
    Frames(60);
    Picture("land_0_far");
    CHECK_FALSE(Land(1).Unlocked());
    CHECK(Land(1).IsClickable());
    // A blocker is never for sale, and the square isn't beside open land.
    CHECK_FALSE(Land(6).IsClickable());
    CHECK_FALSE(Land(5).IsClickable());
    int coins = Coins();
    TapAt(OnScreen({29, 0, 15}));
    Frames(60);
    Picture("land_1_offer");
    REQUIRE(GUIManager::GetOpened<UIDialog>());
    // The offer doesn't ask for the level that the land names. A second tap pays nothing more.
    Player::Current()->SetLevel(1);
    Vector2 buy = MiddleOf(Scenes::Find("Interface/Dialog/Buttons")->GetChild(0));
    for (int tap = 0; tap < 2; ++tap) TapAt(buy);
    Frames(60);
    CHECK(Coins() == coins - 200);
    CHECK(Land(1).Unlocked());
    CHECK(Land(5).IsClickable());
    Picture("land_2_open");
    Restart(10);
    Frames(60);
    CHECK(Land(1).Unlocked());
    CHECK_FALSE(Land(2).Unlocked());
}

TEST_CASE_FIXTURE(LandTown, "Signs say what land costs, in coins") {
    for (int index = 1; index <= 5; ++index) {
        CAPTURE(index);
        ItemList price = Land(index).Price();
        REQUIRE(price.size() == 1);
        CHECK(price[0]->id() == Item::CoinID());
        auto* sign = Land(index).GetObject()->FindChild("Tag/Board/Price");
        CHECK(sign->GetComponent<Label>()->text == std::to_string(price[0]->Count));
        // Who pays for it can build there.
        Land(index).Set(true, true);
        CHECK(AreaManager::GetAvailable(index));
    }
}

TEST_CASE_FIXTURE(LandTown, "On frozen land nothing is built, and nothing moves") {
    auto bush = Player::Current()->Entities->GetEntityByID(213);
    REQUIRE(AreaManager::FindArea(bush->ViewObjectWorldPosition()) == &Land(4));
    auto map = bush->GetData<ComponentMapObjectData>();
    CHECK(map->mapObject->Draggable);
    Land(4).Mode = Area::AreaMode::Frozen;
    Land(4).Set(true, true);
    CHECK_FALSE(AreaManager::GetAvailable(4));
    CHECK_FALSE(map->mapObject->Draggable);
}

TEST_CASE_FIXTURE(LandTown, "Land is chosen until something elsewhere is tapped") {
    GameCamera::instance()->ShowInstant({20, 0, 17});
    GameCamera::instance()->SetZoom(1);
    Frames(60);
    TapAt(OnScreen({29, 0, 15}));
    Frames(60);
    PressKey("Escape");
    Frames(60);
    int chosenAgain = 0;
    AreaManager::instance()->OnActivate = [&] { ++chosenAgain; };
    AreaManager::instance()->Activate(1);
    CHECK(chosenAgain == 1);
    Vector3 barn = Player::Current()->Entities->GetEntity("barn")->ViewObjectWorldPosition();
    TapAt(OnScreen(barn + Vector3(0, 0.5f, 0)));
    AreaManager::instance()->Activate(1);
    CHECK(chosenAgain == 1);
    Frames(30);
    auto outline = AreaHighlight::instance()->GetComponent<MeshRenderer>();
    CHECK(outline->mesh);
    // As it may be in a friend's town.
    Land(1).Set(true, true);
    CHECK_FALSE(outline->mesh);
}

TEST_CASE_FIXTURE(LandTown, "Land that takes time opens with a tap once its time has come") {
    int begun = 0, ended = 0;
    Subscription begins = Area::OnTimerBegin.Subscribe([&](Area*) { ++begun; });
    Subscription ends = Area::OnTimerEnd.Subscribe([&](Area*) { ++ended; });
    auto price = Land(2).GetObject()->FindChild("Tag")->GetComponent<Canvas>();
    CHECK(price->IsEnabled());
    CHECK(Land(2).DoUnlock());
    Frames(1);
    CHECK_FALSE(price->IsEnabled());
    CHECK(begun == 1);
    CHECK_FALSE(Land(2).DoUnlock());
    int gems = Items().Gems()->Count;
    // The first one is free.
    Land(2).SpeedUp();
    CHECK(ended == 1);
    CHECK(Items().Gems()->Count == gems);
    CHECK_FALSE(Land(2).Unlocked());
    // Also in the very second in which it is over.
    Time::SetUnix(Time::UnixExact() + double(Land(2).UnlockFinishTime()) - Clocks::Now() + 0.3);
    Restart(0);
    SceneObject* flag = Bubbles::GetBubbleNode(Land(2).GetObject());
    GameCamera::instance()->ShowInstant(flag->Position());
    Frames(180);
    // The chest of the day.
    GUIManager::CloseAllWindows(true);
    Frames(60);
    Picture("land_3_ready");
    CHECK(flag->ChildCount() > 0);
    TapAt(OnScreen(flag->Position() + Vector3(0, 0.5f, 0)));
    CHECK(Land(2).Unlocked());
    CHECK(flag->ChildCount() == 0);
}

TEST_CASE_FIXTURE(LandTown, "By order, the first land that opens pays the first reward") {
    auto* order = AreaManager::instance()->GetObject()->AddComponent<AreaInfoByOrder>();
    for (int reward : {10, 20, 30}) {
        order->OrderedInfo.push_back(
            {.Price = {Stack("coin", reward)}, .Rewards = {Stack("coin", reward * 10)}});
    }
    AreaManager::instance()->CustomController = order;
    for (int index : {3, 1, 2}) {
        int coins = Coins();
        int number = AreaManager::instance()->BoughtBeside(&Land(index), true) + 1;
        Land(index).DoUnlock();
        CHECK(Coins() == coins + number * 90);
    }
}

TEST_CASE("A building that stands on closed land from the start tells the level from which it can be used") {
    TestTown town;
    Ref<EntityBase> warehouse = Player::Current()->Entities->GetEntity<EntityStaticUnblocked>();
    GameCamera::instance()->ShowInstant(warehouse->ViewObjectWorldPosition());
    town.Frames(60);
    town.TapAt({640, 340});
    CHECK(SoaringText::instance()->text->text == "You need level 5");
    Player::Current()->SetLevel(5);
    town.Frames(120);
    town.TapAt({640, 340});
    town.Frames(60);
    town.Picture("warehouse");
    CHECK(GUIManager::GetOpened<UINewStorage>());
}

TEST_CASE_FIXTURE(LandTown, "Who stands on land for sale is served once it is bought") {
    auto mermaid = Player::Current()->Entities->GetEntity<EntityCutsceneMermaid>();
    const Vector3 place = mermaid->ViewObjectWorldPosition();
    REQUIRE(AreaManager::FindArea(place)->IsClickable());
    GameCamera::instance()->ShowInstant(place);
    for (float zoom : {0.0f, 1.0f}) {
        CAPTURE(zoom);
        GameCamera::instance()->SetZoom(zoom);
        Frames(60);
        Picture("land_mermaid_" + std::to_string(int(zoom)));
        TapAt(OnScreen(place + Vector3(0, 0.5f, 0)));
        Frames(60);
        CHECK(GUIManager::GetOpened<UIDialog>());
        CHECK_FALSE(GUIManager::GetOpened<UIFeedMermaid>());
        GUIManager::CloseAllWindows(true);
        Frames(60);
    }
}
