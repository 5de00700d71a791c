#include <doctest/doctest.h>

#include <set>

#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Customers/UIFeedMermaid.h"
#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Bubbles/IconBubble.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"
#include "sdk/Scripts/Database/ComponentFilter.h"
#include "sdk/Scripts/Database/FilterDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Units/TownUnit.h"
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

TEST_CASE_FIXTURE(TestTown, "Townspeople wish for different goods, and for none that the town can't make") {
    Player::Current()->SetLevel(12);
    EntitiesController& town = *Player::Current()->Entities;
    std::set<const ItemData*> goods;
    for (const EntityData* row : EntityDatabase::instance()->GetByBehaviour<EntityCitizen>()) {
        if (row->Category() != EntityCategory::Customer) continue;
        CAPTURE(row->name);
        auto* wishes =
            dynamic_cast<const TaskData*>(Filter::GetLocals<FilterDatabaseLocalData>(row)->Entry());
        REQUIRE(wishes);
        std::vector<const ItemData*> items = wishes->RequestList.GetItems();
        CHECK_FALSE(items.empty());
        for (const ItemData* item : items) {
            CAPTURE(item->name);
            CHECK(town.IsProduceable(item) != EntitiesController::ProduceableResult::Unavailable);
        }
        goods.insert(items.begin(), items.end());
    }
    CHECK(goods.size() >= 8);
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
    town.TapAt(town.OnScreen(outside->ViewObjectWorldPosition() + Vector3(0, 0.3f, 0)));
    CHECK(GUIManager::IsWindowOpened<UIMobsInterface>());
    // He goes on when it closes, and the view stays.
    Vector3 view = GameCamera::instance()->GetPivot(), place = outside->ViewObjectWorldPosition();
    town.PressKey("Escape");
    town.Frames(120);
    CHECK(Vector3::Distance(outside->ViewObjectWorldPosition(), place) > 0.5f);
    CHECK(Vector3::Distance(GameCamera::instance()->GetPivot(), view) < 0.1f);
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
        auto unit = customer->ViewGameObject()->GetComponent<TownUnit>();
        for (int second = 0; second < 60 && !unit->IsMoving; ++second) town.Frames(60);
        customer->GiveQuest(wish);
        if (shown == 0) customer->ShowWish();
        for (int quarter = 0; quarter < 120; ++quarter) {
            town.Frames(1, 0.25f);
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

TEST_CASE("Who has a wish waits before one door after the other") {
    PeopledTown town;
    Ref<EntityCitizen> customer = town.WithWish().front();
    std::set<std::pair<int, int>> places;
    Vector3 before;
    for (int second = 0, still = 0; second < 300; ++second) {
        town.Frames(4, 0.25f);
        Vector3 now = customer->ViewObjectWorldPosition();
        still = (now - before).Length() < 0.01f ? still + 1 : 0;
        before = now;
        if (still == 5) places.emplace(int(now.x), int(now.z));
    }
    CHECK(places.size() > 1);
}

TEST_CASE("The mermaid asks from level 5 on, and is paid once for each order") {
    TestTown town;
    auto mermaid = Player::Current()->Entities->GetEntity<EntityCutsceneMermaid>();
    REQUIRE(mermaid);
    CHECK_FALSE(mermaid->CurrentQuest());
    town.Items().AddItem(Stack("experience", 20 + 60 + 140 + 260), nullptr, StatisticTag::NONE);
    town.Frames(300);
    town.Restart(60);
    mermaid = Player::Current()->Entities->GetEntity<EntityCutsceneMermaid>();
    SharedQuest order = mermaid->CurrentQuest();
    REQUIRE(order);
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
}

TEST_CASE("The pirate's next wish comes with the others'") {
    PeopledTown town;
    auto* pirate = dynamic_cast<EntityCitizen*>(Player::Current()->Entities->GetEntity("pirate").Get());
    REQUIRE(pirate);
    Player::Current()->SetLevel(9);
    // Six others have one already, so that it is his turn.
    EntityCitizen::StartTimer();
    auto wait = [&] { town.Frames((EntityCitizen::QuestWaitTime() + 2) * 4, 0.25f); };
    for (int wish = 0; wish < 2; ++wish) {
        CAPTURE(wish);
        CHECK_FALSE(pirate->CurrentQuest());
        wait();
        REQUIRE(pirate->CurrentQuest());
        town.HandOver(pirate);
    }
    wait();
    CHECK_FALSE(pirate->CurrentQuest());
}

TEST_CASE_FIXTURE(TestTown, "The pirate walks to and fro on his quay") {
    Ref<EntityBase> pirate = Player::Current()->Entities->GetEntity("pirate");
    int walks = 0;
    bool wasWalking = false;
    for (int second = 0; second < 600; ++second) {
        Frames(4, 0.25f);
        bool isWalking = pirate->ViewGameObject()->GetComponent<TownUnit>()->IsMoving;
        walks += isWalking && !wasWalking;
        wasWalking = isWalking;
    }
    CHECK(walks > 10);
}
