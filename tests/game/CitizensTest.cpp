#include <doctest/doctest.h>
#include <fmt/format.h>

#include <map>

#include "engine/interface/Label.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Customers/UIFeedMermaid.h"
#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"
#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleDialog.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/User/Players.h"
#include "tests/game/TestTown.h"

namespace {

class PeopledTown : public TestTown {
public:
    PeopledTown() {
        for (int i = 0; i < 8; ++i) {
            auto* citizen = dynamic_cast<EntityCitizen*>(
                EntityBase::Create(EntityDatabase::instance()->Item("citizen_baker"), {9.5f, 0, 9.5f}, 0,
                                   Player::Current()->Entities));
            citizen->ViewObjectCreate();
            people.emplace_back(citizen);
        }
        Frames(5);
    }
    std::vector<EntityCitizen*> WithWish() {
        std::vector<EntityCitizen*> found;
        for (const Ref<EntityCitizen>& citizen : people) {
            if (citizen->CurrentQuest()) found.push_back(citizen);
        }
        return found;
    }
    void HandOver(EntityCitizen* citizen) {
        for (const SharedTask& task : citizen->CurrentQuest()->tasks)
            Items().AddItem(task->Item(), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
        CHECK(citizen->TryCompleteQuest());
    }

    std::vector<Ref<EntityCitizen>> people;
};

}  // namespace

TEST_CASE("Six townspeople wish for something, and new wishes come one after another") {
    PeopledTown town;
    CHECK(town.WithWish().size() == 6);
    int wait = EntityCitizen::QuestWaitTime();
    for (int i = 0; i < 3; ++i) town.HandOver(town.WithWish().front());
    CHECK(town.WithWish().size() == 3);
    auto pass = [&](int seconds) { town.Frames(seconds * 4, 0.25f); };
    pass(wait - 2);
    CHECK(town.WithWish().size() == 3);
    pass(4);
    CHECK(town.WithWish().size() == 4);
    // A machine that slept catches up.
    Time::SetUnix(Time::UnixExact() + 10 * wait);
    town.Frames(120);
    CHECK(town.WithWish().size() == 6);
}

TEST_CASE("Who has a wish stands there with it after a restart or a visit") {
    TestTown town;
    Player::Current()->SetLevel(9);
    town.SetCitizens(true);
    town.Frames(30 * 4, 0.25f);
    // Some are still on their way, and are found where they wanted to wait.
    struct Seen {
        int item, count;
        Vector3 place;
        bool isShown;
    };
    auto look = [] {
        std::map<int, Seen> seen;
        for (EntityCitizen* citizen :
             Player::Active()->Entities->GetEntities<EntityCitizen>(EntityCategory::Customer)) {
            const SharedQuest& wish = citizen->CurrentQuest();
            if (!wish) continue;
            bool isShown = citizen->ViewObject && !citizen->IsWalking() &&
                           Bubbles::GetBubbles<IconBubble>(citizen->BubbleNode(), true).size() == 1;
            seen[citizen->ID()] = {wish->tasks[0]->itemID, wish->tasks[0]->itemCount,
                                   citizen->ViewObjectPosition(), isShown};
        }
        return seen;
    };
    auto before = look();
    CHECK(before.size() >= 4);
    for (bool isVisit : {true, false, true}) {
        CAPTURE(isVisit);
        if (isVisit) {
            Player::Current()->Save();
            TextMap theirs = Player::param();
            std::size_t damaged = theirs["en"].find("\"rew\":[", theirs["en"].find("\"qst\""));
            REQUIRE(damaged != std::string::npos);
            theirs["en"].insert(damaged + 7, "5,");
            town.ExpectError("Reading a wish");
            ServerDataTransfer::SaveDataOnPref("42", theirs, "42");
            Players::LoadFriend("42");
            town.Frames(120);
            // They ask nothing of guests.
            for (const auto& [id, seen] : look()) CHECK_FALSE(seen.isShown);
            Players::ReturnHome();
            town.Frames(60);
        } else {
            town.Restart(60);
        }
        auto after = look();
        REQUIRE(after.size() == before.size());
        for (const auto& [id, seen] : after) {
            CHECK(seen.item == before[id].item);
            CHECK(seen.count == before[id].count);
            CHECK(seen.isShown);
            if (before[id].isShown) CHECK(Vector3::Distance(seen.place, before[id].place) < 0.1f);
        }
        before = after;
    }
}

TEST_CASE("The player gives what is wished for, once") {
    PeopledTown town;
    EntityCitizen* customer = town.WithWish().front();
    SharedQuest quest = customer->CurrentQuest();
    REQUIRE(quest->tasks.size() == 1);
    int item = quest->tasks[0]->itemID, count = quest->tasks[0]->itemCount;
    town.Items().AddItem(item, count, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    int before = town.Items().ItemCount(item), coins = town.Items().ItemCount(Item::CoinID());
    auto* window = GUIManager::GetWindow<UIMobsInterface>();
    REQUIRE(window->Open(customer));
    town.Frames(60);
    town.Picture("customer");
    for (int i = 0; i < 2; ++i) window->OnRecieptEnter();
    CHECK(town.Items().ItemCount(item) == before - count);
    CHECK(town.Items().ItemCount(Item::CoinID()) > coins);
    CHECK_FALSE(window->IsOpened());
    CHECK(Player::Current()->Tasks->FindQuest(quest->ID) != quest);
}

TEST_CASE("A wish is refused only by who says so") {
    PeopledTown town;
    EntityCitizen* customer = town.WithWish().front();
    SharedQuest quest = customer->CurrentQuest();
    REQUIRE(GUIManager::GetWindow<UIMobsInterface>()->Open(customer));
    for (const char* answer : {"Dialog/Close", "Dialog/Buttons/dialog_button_red"}) {
        CHECK(customer->CurrentQuest() == quest);
        CHECK(town.Tap("Customer/No"));
        town.Frames(20);
        town.Picture("customer_refuse");
        CHECK(town.Tap(answer));
        town.Frames(60);
        CHECK(bool(GUIManager::GetOpened<UIMobsInterface>()) == (customer->CurrentQuest() == quest));
    }
    CHECK(customer->CurrentQuest() != quest);
}

TEST_CASE("What can't be had anywhere is laid into the town, once") {
    PeopledTown town;
    town.ExpectError("player can't recieve it anymore");
    EntityCitizen* customer = town.WithWish().front();
    SharedQuest quest = customer->CurrentQuest();
    quest->tasks[0]->itemID = Stack("key", 1)->id();
    quest->IsSkipable = quest->IsBuyable = false;
    std::size_t lying = ItemObject::Items.size();
    for (int i = 0; i < 2; ++i) {
        REQUIRE(GUIManager::GetWindow<UIMobsInterface>()->Open(customer));
        town.Frames(60);
        CHECK(town.Tap("Customer/Where"));
        town.Frames(60);
    }
    CHECK(ItemObject::Items.size() == lying + 1);
    // A tap beside the window closes it.
    REQUIRE(GUIManager::GetWindow<UIMobsInterface>()->Open(customer));
    town.Frames(60);
    town.TapAt({100, 300});
    CHECK_FALSE(GUIManager::GetOpened<UIMobsInterface>());
}

TEST_CASE("Who wishes for something that will lie about again says when") {
    PeopledTown town;
    EntityCitizen* customer = town.WithWish().front();
    customer->CurrentQuest()->tasks[0]->itemID = Stack("stone", 1)->id();
    Player::Current()->Clickers->AddClick(Content::Find<PrefabGroup>("shells"));
    REQUIRE(GUIManager::GetWindow<UIMobsInterface>()->Open(customer));
    town.Frames(60);
    CHECK(town.Tap("Customer/Where"));
    CHECK(SoaringText::instance()->IsActive());
}

TEST_CASE("A tap on somebody opens his wish") {
    PeopledTown town;
    town.Frames(30);
    // Some have gone inside, and of the others only one shall be there.
    Ref<EntityCitizen> outside;
    for (const Ref<EntityCitizen>& citizen : town.people) {
        if (!outside && citizen->ViewObject && citizen->CurrentQuest()) {
            outside = citizen;
        } else {
            citizen->Destroy(false, true);
        }
    }
    REQUIRE(outside);
    for (int second = 0; second < 60 && outside->IsWalking(); ++second) town.Frames(60);
    town.Frames(120);
    SceneObject* bubble = Bubbles::GetBubbles<IconBubble>(outside->BubbleNode(), true).at(0)->GetObject();
    town.TapAt(town.OnScreen(bubble->ToWorld({0, 0.4f, 0})));
    CHECK(GUIManager::IsWindowOpened<UIMobsInterface>());
    // He waits for what the player goes to fetch.
    GUIManager::CloseAllWindows(false);
    town.Frames(600);
    CHECK_FALSE(outside->IsWalking());
    CHECK(Bubbles::GetBubbles<IconBubble>(outside->BubbleNode(), true).size() == 1);
}

TEST_CASE("A tap on somebody without a wish, or who has only just come, means the building behind him") {
    struct Case {
        bool hasWish;
        int frames;
        bool opensWish;
    };
    for (auto [hasWish, frames, opensWish] :
         {Case{false, 120, false}, {true, 30, false}, {true, 120, true}}) {
        CAPTURE(hasWish);
        CAPTURE(frames);
        PeopledTown town;
        Ref<EntityCitizen> walker;
        for (const Ref<EntityCitizen>& citizen : town.people) {
            if (!walker && citizen->ViewObject && bool(citizen->CurrentQuest()) == hasWish) {
                walker = citizen;
            } else {
                citizen->Destroy(false, true);
            }
        }
        REQUIRE(walker);
        EntityBase* bakery = Player::Current()->Entities->GetEntity("bakery");
        walker->ViewGameObject()->SetPosition(bakery->ViewObjectWorldPosition() + Vector3(1, 0, 1));
        walker->Pause();
        town.Frames(frames);
        town.Picture(opensWish ? "customer_before_bakery" : "walker_before_bakery");
        town.TapAt(town.OnScreen(hasWish ? walker->BubbleNode()->ToWorld({0, 0.5f, 0})
                                         : walker->ViewObjectWorldPosition() + Vector3(0, 0.3f, 0)));
        CHECK(GUIManager::IsWindowOpened<UIMobsInterface>() == opensWish);
        CHECK(GUIManager::IsWindowOpened<UIFactory>() == !opensWish);
    }
}

TEST_CASE("Who takes goods beside somebody's wish goes on with it, and sees what he has") {
    PeopledTown town;
    EntityCitizen* customer = town.WithWish().front();
    REQUIRE(GUIManager::GetWindow<UIMobsInterface>()->Open(customer));
    town.Frames(60);
    EntityBase* house = Player::Current()->Entities->GetEntity("house_1");
    int taps = 0;
    Bubbles::ShowCustom(house->BubbleNode(), {Bubbles::BDrop(nullptr, [&taps] { ++taps; })});
    GameCamera::instance()->ShowInstant(house->ViewObjectWorldPosition());
    town.Frames(10);
    town.TapAt(town.OnScreen(house->BubbleNode()->Position() + Vector3(0, 0.4f, 0)));
    CHECK(taps == 1);
    auto* window = GUIManager::GetOpened<UIMobsInterface>();
    REQUIRE(window);
    const SharedTask& task = customer->CurrentQuest()->tasks[0];
    town.Items().AddItem(task->itemID, 7, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    auto cell = window->taskItems->ActiveElements()[0]->GetComponent<ItemPrefab>();
    int owned = town.Items().ItemCount(task->itemID);
    CHECK(cell->countText->text == fmt::format("{}/{}", owned, task->itemCount));
}

TEST_CASE("Who gets the looks that somebody else had can be seen and tapped") {
    PeopledTown town;
    std::vector<EntityCitizen*> customers = town.WithWish();
    Ref<EntityCitizen> next = customers[0], first = customers[1];
    for (const Ref<EntityCitizen>& citizen : town.people) {
        if (citizen != next && citizen != first) citizen->Destroy(false, true);
    }
    // Both go in while the player looks at the bare ground.
    Player::Current()->Entities->ShowFoundations(nullptr);
    next->ViewObjectDestroy();
    for (int second = 0; second < 60 && first->IsWalking(); ++second) town.Frames(60);
    SceneObject* bubbles = first->BubbleNode();
    CHECK(bubbles->ChildCount() > 0);
    first->ViewObjectDestroy();
    CHECK(bubbles->ChildCount() == 0);
    Player::Current()->Entities->HideFoundations();
    next->ViewObjectCreate();
    first->Destroy(false, true);
    town.Frames(10);
    REQUIRE(next->ViewObject);
    CHECK(next->ViewGameObject()->GetComponentInChildren<SpriteRenderer>()->IsEnabled());
    for (int second = 0; second < 60 && next->IsWalking(); ++second) town.Frames(60);
    town.Frames(120);
    town.TapAt(town.OnScreen(next->ViewObjectWorldPosition() + Vector3(0, 0.3f, 0)));
    CHECK(GUIManager::IsWindowOpened<UIMobsInterface>());
}

TEST_CASE("What hangs over somebody is what he wishes for now") {
    PeopledTown town;
    Ref<EntityCitizen> customer = town.WithWish().front();
    int shown = 0;
    for (const char* item : {"milk", "cheese"}) {
        auto wish = std::make_shared<QuestInfo>();
        wish->tasks = {std::make_shared<QuestTask>(Stack(item, 1))};
        // The second one on his way.
        for (int second = 0; second < 60 && !customer->IsWalking(); ++second) town.Frames(60);
        customer->GiveQuest(wish);
        if (shown == 0) customer->ShowWish();
        for (int second = 0; second < 30; ++second) {
            town.Frames(4, 0.25f);
            int here = 0;
            for (IconBubble* bubble : Bubbles::GetBubbles<IconBubble>(customer->BubbleNode(), false)) {
                if (!bubble->GetObject()->IsActiveInScene()) continue;
                CHECK(bubble->icon->sprite == wish->tasks[0]->Data()->icon);
                ++here;
            }
            CHECK(here <= 1);
            shown += here;
        }
    }
    CHECK(shown >= 10);
}

TEST_CASE("Who is looked for on his way waits beside it until he is found") {
    PeopledTown town;
    EntityBase* lamp = Player::Current()->Entities->GetEntity("street_lamp");
    Ref<EntityCitizen> customer = town.WithWish().front();
    for (const Ref<EntityCitizen>& citizen : town.people) {
        if (citizen != customer) citizen->Destroy(false, true);
    }
    customer->ViewGameObject()->SetPosition(lamp->ViewObjectWorldPosition());
    REQUIRE(customer->IsWalking());
    customer->ShowWish();
    town.Frames(180);
    Vector3 place = customer->ViewObjectWorldPosition();
    CHECK((place - lamp->ViewObjectWorldPosition()).Length() < 3);
    town.Frames(60 * 4, 0.25f);
    CHECK(customer->ViewObjectWorldPosition() == place);
    CHECK(Bubbles::GetBubbles<IconBubble>(customer->BubbleNode(), true).size() == 1);
}

TEST_CASE("Who stands about with his wish can tell a long story") {
    PeopledTown town;
    town.Frames(60 * 4, 0.25f);
    EntityCitizen* customer = town.WithWish().front();
    Ref<BubbleDialog> story = BubbleDialog::Show(customer, nullptr, "Once upon a time", false, true, {});
    town.Frames(20 * 60);
    REQUIRE(story);
    story->Close();
    town.Frames(60);
    CHECK(Bubbles::GetBubbles<IconBubble>(customer->BubbleNode(), true).size() == 1);
}

TEST_CASE("People go on from door to door, and stay at home during a visit") {
    PeopledTown town;
    int inside = 0;
    for (int second = 0; second < 200; ++second) {
        town.Frames(4, 0.25f);
        for (const Ref<EntityCitizen>& citizen : town.people) {
            if (citizen->ViewObject) continue;
            ++inside;
            REQUIRE(citizen->Target());
            Vector3 door = citizen->Target()->GetData<ComponentMapObjectData>()->EntrancePosition();
            CHECK((citizen->ViewObjectPosition() - door).Length() < 1);
        }
    }
    CHECK(inside > 0);
    int outside = 0;
    for (const Ref<EntityCitizen>& citizen : town.people) outside += citizen->ViewObject != nullptr;
    CHECK(outside > 0);
}

TEST_CASE("Who has a wish stands in one spot with it, away from others, until it is fulfilled") {
    PeopledTown town;
    std::vector<EntityCitizen*> customers = town.WithWish();
    town.Frames(60 * 4, 0.25f);
    std::vector<Vector3> places;
    for (EntityCitizen* customer : customers) places.push_back(customer->ViewObjectWorldPosition());
    for (std::size_t i = 0; i < places.size(); ++i) {
        for (std::size_t other = 0; other < i; ++other) CHECK((places[i] - places[other]).Length() > 1.5f);
    }
    auto isShown = [](const EntityCitizen* customer) {
        return !customer->IsWalking() &&
               Bubbles::GetBubbles<IconBubble>(customer->BubbleNode(), true).size() == 1;
    };
    for (int second = 0; second < 600; ++second) {
        town.Frames(4, 0.25f);
        for (std::size_t i = 0; i < places.size(); ++i) {
            CAPTURE(second);
            REQUIRE(customers[i]->ViewObjectWorldPosition() == places[i]);
            REQUIRE(isShown(customers[i]));
        }
    }
    auto hasLeft = [&](std::size_t i) {
        return (customers[i]->ViewObjectWorldPosition() - places[i]).Length() > 0.5f;
    };
    town.HandOver(customers[0]);
    town.Frames(12 * 4, 0.25f);
    CHECK(hasLeft(0));
    // Nobody stands in the water of a fountain.
    EntityBase::Create(EntityDatabase::instance()->Item("fountain"), Map::SnapToNavGrid(places[1], {2, 1, 2}),
                       0, Player::Current()->Entities)
        ->ViewObjectCreate();
    town.Frames(60 * 4, 0.25f);
    CHECK(hasLeft(1));
    CHECK(isShown(customers[1]));
}

TEST_CASE("The mermaid asks from level 5 on, and is paid once for each order") {
    TestTown town;
    auto mermaid = Player::Current()->Entities->GetEntity<EntityCutsceneMermaid>();
    REQUIRE(mermaid);
    CHECK_FALSE(mermaid->CurrentQuest());
    town.Items().AddItem(Stack("experience", 20 + 60 + 140 + 260), nullptr, StatisticTag::NONE);
    town.Frames(300);
    SharedQuest order = mermaid->CurrentQuest();
    REQUIRE(order);
    auto isShown = [&] { return Bubbles::GetBubbles<IconBubble>(mermaid->BubbleNode(), true).size() == 1; };
    town.Frames(60 * 4, 0.25f);
    CHECK(isShown());
    town.Items().AddItem(Stack("pie", 4), nullptr, StatisticTag::NONE, ProcessMethod::NoCheck);
    GUIManager::CloseAllWindows(true);
    town.Frames(60);
    auto* window = GUIManager::GetWindow<UIFeedMermaid>();
    REQUIRE(window->Open(mermaid));
    town.Frames(60);
    town.Picture("mermaid");
    int coins = town.Items().ItemCount(Item::CoinID());
    for (int i = 0; i < 2; ++i) window->OnRecieptEnter();
    CHECK(town.Items().ItemCount("pie") == 1);
    CHECK(town.Items().ItemCount(Item::CoinID()) == coins + 260);
    // The next one is for a higher level.
    CHECK_FALSE(mermaid->CurrentQuest());
    CHECK_FALSE(isShown());
}

TEST_CASE("The pirate asks as soon as his level is reached, stands until he is served, and asks again") {
    PeopledTown town;
    auto* pirate = dynamic_cast<EntityCitizen*>(Player::Current()->Entities->GetEntity("pirate").Get());
    REQUIRE(pirate);
    CHECK_FALSE(pirate->CurrentQuest());
    Player::Current()->SetLevel(9);
    for (int wish = 0; wish < 2; ++wish) {
        CAPTURE(wish);
        REQUIRE(pirate->CurrentQuest());
        town.Frames(30 * 4, 0.25f);
        Vector3 place = pirate->ViewObjectWorldPosition();
        for (int second = 0; second < 60; ++second) {
            town.Frames(4, 0.25f);
            REQUIRE(pirate->ViewObjectWorldPosition() == place);
            REQUIRE(Bubbles::GetBubbles<IconBubble>(pirate->BubbleNode(), true).size() == 1);
        }
        town.HandOver(pirate);
    }
    CHECK_FALSE(pirate->CurrentQuest());
}
