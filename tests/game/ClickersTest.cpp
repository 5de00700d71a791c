#include <doctest/doctest.h>

#include "engine/scene/Pool.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/ClickerManager/ClickerArea.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ClickerObject.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Entities/Behaviours/EntityClicker.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "tests/game/TestTown.h"

namespace {

struct Finds : TestTown {
    Finds() {
        manager->Activate();
        Seconds(12);
    }

    void Seconds(int count) { Frames(count * 60); }
    ClickerArea* Area(const char* name) {
        return manager->GetObject()->FindChild(name)->GetComponent<ClickerArea>();
    }
    // The mushroom that always grows at the same place.
    Ref<ClickerObject> Mushroom() {
        for (const Ref<ClickerObject>& found : ClickerObject::Existing) {
            if (found->Area == Area("Roadside")) return found;
        }
        return nullptr;
    }

    Ref<ClickerManager> manager = ClickerManager::Instance();
    PrefabGroup* mushrooms = Content::Find<PrefabGroup>("mushrooms");
};

}  // namespace

TEST_CASE_FIXTURE(Finds, "A find pays when it is tapped, and another comes in its place") {
    Ref<ClickerObject> mushroom = Mushroom();
    REQUIRE(mushroom);
    Picture("finds");
    ClickerSavedata& taps = *Player::Current()->Clickers;
    std::string story;
    auto note = [&](const char* what) {
        story += what + std::to_string(mushrooms->Usages) + std::to_string(Area("Roadside")->Count()) +
                 std::to_string(taps.GetClicks(mushrooms)) + " ";
    };
    int others = mushrooms->Usages - 1;
    mushrooms->Usages = 1;
    Subscription paying = ClickerManager::OnClicked.Subscribe(
        [&](ClickerGroup*, const ClickerManager::Clicked&, SceneObject*) { return note("click"), true; });
    Subscription own = mushroom->OnCollectThis.Subscribe([&] { note("this"); });
    Subscription all = ClickerObject::OnCollect.Subscribe([&](ClickerObject*) { note("all"); });
    int coins = Items().Coins()->Count;
    mushroom->OnTap();
    mushroom->OnTap();
    CHECK(story == "click110 this001 all001 ");
    CHECK(Items().Coins()->Count > coins);
    CHECK(Items().Experience()->Count == 1);
    mushrooms->Usages = others;
    Seconds(4);
    CHECK_FALSE(Mushroom());
    // The next one comes without an error.
    Seconds(8);
}

TEST_CASE_FIXTURE(Finds, "Who taps a find on land that isn't his is offered the land") {
    constexpr Vector3 meadow{27, 0, 17};
    Ref<ClickerObject> mushroom = Mushroom();
    mushrooms->NeedUnlockArea = true;
    mushroom->GetObject()->SetPosition(meadow);
    GameCamera::instance()->ShowInstant(meadow);
    Frames(5);
    TapAt(OnScreen(meadow + Vector3(0, 0.2f, 0)));
    Frames(30);
    Picture("find_on_closed_land");
    CHECK(mushroom->IsClickable());
    CHECK(GUIManager::IsWindowOpened<UIDialog>());
}

TEST_CASE_FIXTURE(Finds, "A bubble is tapped before the mushroom behind it") {
    Ref<ClickerObject> mushroom = Mushroom();
    const Vector3 place = mushroom->GetObject()->Position();
    GameCamera::instance()->ShowInstant(place);
    int taps = 0;
    SceneObject* bubble = Bubbles::ShowIcon(mushroom->GetObject(), Icons::ok, [&] { ++taps; })->GetObject();
    bubble->SetPosition(place);
    Frames(60);
    TapAt(OnScreen(place + Vector3(0, 0.4f, 0)));
    CHECK(taps == 1);
    CHECK(mushroom->IsClickable());
}

TEST_CASE_FIXTURE(Finds, "A tap that is refused changes nothing") {
    Ref<ClickerObject> mushroom = Mushroom();
    int shown = mushrooms->Usages;
    Subscription veto = ClickerManager::OnClicked.Subscribe(
        [](ClickerGroup*, const ClickerManager::Clicked&, SceneObject*) { return false; });
    CHECK_FALSE(mushroom->Collect());
    CHECK(mushroom->IsClickable());
    CHECK(mushrooms->Usages == shown);
    CHECK(Player::Current()->Clickers->GetClicks(mushrooms) == 0);
}

TEST_CASE_FIXTURE(Finds, "When the day's share is used up the player is told how long it takes") {
    for (int tap = 0; tap < 30; ++tap) Player::Current()->Clickers->AddClick(mushrooms);
    StartRoutine(manager, ClickerManager::ShowAppearTimer(mushrooms));
    CHECK(SoaringText::instance()->IsActive());
    Frames(30);
    Picture("finds_used_up");
    Mushroom()->OnTap();
    Seconds(12);
    CHECK_FALSE(Mushroom());
    // The next level brings a new share.
    Player::Current()->SetLevel(2);
    Seconds(4);
    CHECK(Mushroom());
}

TEST_CASE_FIXTURE(Finds, "An area without kinds, or without a place for them, stays empty") {
    Content::Read("PrefabGroup nothing\n    index 90\n", "more");
    auto* area = Scenes::Active()->AddObject("Area")->AddComponent<ClickerArea>();
    area->Groups = {{Content::Find<PrefabGroup>("nothing")}, {nullptr}};
    area->Activate(false);
    area->Activate(true);
    auto* homeless = Scenes::Active()->AddObject("Area")->AddComponent<ClickerArea>();
    homeless->Groups = {{mushrooms}};
    homeless->Groups[0].DisabledArea = 0;
    homeless->Activate(false);
    Seconds(5);
    CHECK(area->Count() + homeless->Count() == 0);
}

TEST_CASE_FIXTURE(Finds, "What is found from a level on doesn't appear before") {
    auto* area = Scenes::Active()->AddObject("Area")->AddComponent<ClickerArea>();
    auto* butterflies = Content::Find<PrefabGroup>("butterflies");
    area->Groups = {{butterflies}};
    for (int level : {butterflies->UnlockLevel - 1, butterflies->UnlockLevel}) {
        Player::Current()->SetLevel(level);
        area->Activate(true);
        CHECK(area->Count() == (level < butterflies->UnlockLevel ? 0 : 1));
    }
    // It moves its wings again and again.
    SceneObject* wings = ClickerObject::Existing.back()->GetObject()->FindChild("Facing/Picture");
    for (int time = 0; time < 3; ++time) {
        int frames = 0;
        for (; wings->LocalScale().x > 0.9f && frames < 360; ++frames) Frames(1);
        CHECK(frames < 360);
        Seconds(1);
    }
}

TEST_CASE_FIXTURE(Finds, "Items lie on the map until there is room for them") {
    ItemObject::Create(Stack("bread", 2), {5, 2, 14});
    ItemObject::Create(Stack("egg", 1), {6, 0, 14})->IsSaved = false;
    Frames(30);
    Picture("items");
    CHECK(ItemObject::Items.size() == 2);

    auto lying = [] {
        std::string list;
        for (const Ref<ItemObject>& object : ItemObject::Items) {
            Vector3 place = object->GetObject()->Position();
            list += object->Item()->name() + std::to_string(object->Item()->Count) + " at " +
                    std::to_string(int(place.x)) + std::to_string(int(place.y)) + " ";
        }
        return list;
    };
    Player::Current()->Save();
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"lvl", "5"}}, "42");
    Players::LoadFriend("42");
    Frames(60);
    CHECK(lying() == "");
    Players::ReturnHome();
    Frames(60);
    CHECK(lying() == "bread2 at 50 ");
    Restart(60);
    CHECK(lying() == "bread2 at 50 ");

    Ref<ItemObject> bread = ItemObject::Items[0];
    Items().AddItem(Stack("carrot", 999), nullptr, StatisticTag::DEBUG, ProcessMethod::NoCheck);
    bread->OnTap();
    CHECK(lying() == "bread2 at 50 ");
    Items().RemoveItem(Stack("carrot", 999), nullptr, StatisticTag::DEBUG);
    // Whoever hears of it may save.
    std::string saved = "nothing yet";
    Items().ItemsUpdatedEvent.Add(bread.Get(), [&](int, int, StatisticTag) { saved = lying(); });
    bread->OnTap();
    CHECK(saved == "");
    CHECK(lying() == "");
    CHECK(Items().ItemCount("bread") == 2);
    Frames(120);
    CHECK_FALSE(bread->GetObject()->IsActiveInScene());
    bread->IsSaved = false;
    CHECK(ItemObject::Create(Stack("egg", 1), {})->IsSaved);
}

TEST_CASE_FIXTURE(Finds, "A visit is time away: it gives taps back") {
    mushrooms->RestoreSpeed = ExpressionCache("2");
    mushrooms->RefreshTables();
    ClickerSavedata& taps = *Player::Current()->Clickers;
    for (int tap = 0; tap < 7; ++tap) taps.AddClick(mushrooms);
    Player::Current()->Save();
    ServerDataTransfer::SaveDataOnPref("42", {{"en", "{}"}, {"lvl", "5"}}, "42");
    Players::LoadFriend("42");
    for (int second = 0; second < 605; ++second) Frame::Step(1);
    Players::ReturnHome();
    Frames(60);
    CHECK(taps.GetClicks(mushrooms) == 2);
}

TEST_CASE_FIXTURE(Finds, "A picked berry bush rests, and another one ripens") {
    auto ripe = [] {
        std::vector<EntityClicker*> found;
        for (EntityClicker* bush : Player::Current()->Entities->GetEntities<EntityClicker>()) {
            if (bush->IsActive()) found.push_back(bush);
        }
        return found;
    };
    REQUIRE(ripe().size() == 3);
    EntityClicker* bush = ripe()[0];
    int coins = Items().Coins()->Count;
    {
        Subscription veto = ClickerManager::OnClicked.Subscribe(
            [](ClickerGroup*, const ClickerManager::Clicked&, SceneObject*) { return false; });
        CHECK(bush->OnTap(true));
        CHECK(bush->IsActive());
    }
    Items().RemoveItem(Items().Coins()->id(), Items().Coins()->Count - coins, nullptr, StatisticTag::DEBUG);
    CHECK(bush->OnTap(true));
    CHECK(Items().Coins()->Count > coins);
    CHECK_FALSE(bush->IsActive());
    CHECK_FALSE(bush->OnTap(true));
    CHECK(ripe().size() == 3);
}
