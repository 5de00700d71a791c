#include <doctest/doctest.h>

#include <algorithm>

#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/GUI/Windows/Customers/UIMobsInterface.h"
#include "game/christmas/EntityChristmasTree.h"
#include "game/christmas/EntitySanta.h"
#include "game/christmas/EntitySleds.h"
#include "game/christmas/EntitySnowman.h"
#include "game/christmas/EntitySnowmanView.h"
#include "game/christmas/UIChristmasTree.h"
#include "game/christmas/UIChristmasTreeIndicator.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/Players.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

// The player has come to level 9, and has nothing else to do.
struct SnowySquare : TestTown {
    SnowySquare() : TestTown({1280, 720}, true) {
        SkipLessons(false);
        ZQQuestManager& quests = Quests();
        quests.SetQuestsEnabled(false);
        for (QuestList* list : quests.AllQuests()) {
            for (const QuestData* quest : list->Quests()) {
                if (quest->id < 770 || quest->id > 772) list->ForceCompleteQuest(quest);
            }
        }
        Player::Current()->SetLevel(9);
        quests.SetQuestsEnabled(true);
        Frames(60);
        GUIManager::CloseAllWindows(true);
    }

    ZQQuestManager& Quests() { return *Player::Current()->Quests; }
    bool IsDone(const char* quest) { return Quests().IsComplete(QuestDatabase::instance()->Item(quest)); }
    void Claim(const char* quest) {
        QuestActionsOrder* order = Quests().GetActive(QuestDatabase::instance()->Item(quest));
        REQUIRE(order);
        CHECK(Quests().GetReward(order));
        Frames(60);
    }
    template <class T>
    T* The() {
        return Player::Current()->Entities->GetEntity<T>();
    }
    void Wait(int seconds) { Frames(seconds * 4, 0.25f); }
    void Give(int item, int count) {
        Items().AddItem(item, count, nullptr, StatisticTag::NONE, ProcessMethod::NoCheck,
                        DisplayType::Hidden);
    }
    void Give(const SharedQuest& order) {
        for (const SharedTask& task : order->tasks) Give(task->itemID, task->itemCount);
    }
    // Next, until nobody speaks any more.
    void Listen() {
        Frames(60);
        for (int line = 0; line < 3 && Tap("Tutorial/Panel/Next"); ++line) Frames(60);
    }
    // What greets the new level opens one after the other.
    void CloseWindows() {
        for (int window = 0; window < 4; ++window) {
            Frames(40);
            GUIManager::CloseAllWindows(true);
        }
    }
    void TapOn(const EntityBase* entity, float height) {
        CloseWindows();
        GameCamera::instance()->ShowInstant(entity->ViewObjectWorldPosition());
        Frames(40);
        TapAt(OnScreen(entity->ViewObjectWorldPosition() + Vector3(0, height, 0)));
        Frames(40);
    }
    void ServeSanta() {
        REQUIRE(The<EntitySanta>()->CurrentQuest());
        Give(The<EntitySanta>()->CurrentQuest());
        TapOn(The<EntitySanta>(), 0.4f);
        auto* window = GUIManager::GetOpened<UIMobsInterface>();
        REQUIRE(window);
        window->OnRecieptEnter();
        Frames(60);
    }
    std::ptrdiff_t PiecesSeen() {
        auto view = The<EntitySnowman>()->GetViewComponentInChildren<EntitySnowmanView>();
        return std::ranges::count_if(view->mods, [](const EntitySnowmanView::ItemModifier& piece) {
            return piece.Links.front().Renderer->IsEnabled();
        });
    }
};

}  // namespace

TEST_CASE_FIXTURE(SnowySquare, "The snowy square brings joy, presents and a snowman") {
    Area* land = AreaManager::GetArea(5);
    CHECK_FALSE(The<EntityChristmasTree>());
    Picture("square_closed");
    for (const SharedItem& item : land->Price()) Give(item->id(), item->Count);
    Give(1, 6000);
    land->DoUnlock();
    Wait(310);
    land->DoUnlock();
    Frames(120);
    REQUIRE(The<EntityChristmasTree>());
    // The player quits while Santa speaks, and hears him again.
    for (int visit = 0; visit < 2; ++visit) {
        if (visit > 0) Restart(1);
        GameCamera::instance()->ShowInstant(The<EntitySleds>()->ViewObjectWorldPosition());
        Frames(150);
        Picture("square_hello");
        CHECK(UITutorialInterface::IsOpen());
        Player::Current()->Save();
    }
    Listen();

    // The first trip.
    auto* sleds = The<EntitySleds>();
    Give(sleds->Tasks.at(0));
    TapOn(sleds, 0.3f);
    Picture("square_orders");
    CHECK(Tap("Orders/Detail/Send"));
    CHECK_FALSE(The<EntitySanta>()->ViewObject);
    Frames(200);
    Picture("square_sleigh");
    Wait(40);
    CHECK(sleds->GotRewards());
    GUIManager::CloseAllWindows(true);
    Picture("square_back");
    int joy = Items().ItemCount(60);
    TapOn(sleds, 0.3f);
    CHECK(Items().ItemCount(60) > joy);
    Frames(200);
    CHECK(The<EntitySanta>()->ViewObject);
    Picture("square_joy");
    Claim("snowy_square");
    Wait(6);

    // The player builds a house where the snowman would stand.
    const Vector3 taken(33, 0, 29);
    EntityBase::Create(EntityDatabase::instance()->Item("house_1"), taken, 0, Player::Current()->Entities);
    Frames(60);

    // A decoration, and the presents.
    Frames(120);
    Picture("square_decorate");
    Give(62, 2);
    auto* tree = The<EntityChristmasTree>();
    TapAt(OnScreen(tree->ViewObjectWorldPosition() + Vector3(0, 0.6f, 0)));
    Frames(60);
    Picture("square_tree");
    REQUIRE(GUIManager::GetOpened<UIChristmasTree>());
    // However often it is moved over the tree.
    SceneObject* cell = UIFeedBase::GetItemObject(ItemDatabase::instance()->Item("glass_ball"), false);
    REQUIRE(cell);
    Vector2 start(cell->Position().x, 720 - cell->Position().y);
    Vector2 goal = OnScreen(tree->ViewObjectWorldPosition() + Vector3(0, 0.6f, 0));
    Press(start);
    for (Vector2 place : {start + Vector2(0, -70), goal, goal + Vector2(200, 0), goal}) {
        Frames(4);
        Move(place);
    }
    Frames(6);
    Picture("square_drag");
    Release(goal);
    Frames(60);
    CHECK(tree->TreeLevel == 3);
    CHECK_FALSE(GUIManager::GetOpened<UIChristmasTree>());
    Frames(200);
    CHECK(IsDone("snowy_square"));

    // The presents.
    Give(60, 450);
    CloseWindows();
    Frames(120);
    Picture("square_presents");
    TapOn(tree, 0.6f);
    Picture("square_opened");
    CHECK(tree->JoyCurrent() == 0);
    Frames(300);
    CloseWindows();
    Claim("tree_joy");

    // The snowman.
    Frames(60);
    Player::Current()->Save();
    Restart(1);
    Listen();
    CHECK(Player::Current()->Entities->GetEntities<EntitySnowman>().size() == 1);
    auto* snowman = The<EntitySnowman>();
    REQUIRE(snowman);
    CHECK(snowman->CurrentEntityState() == EntityState::UPGRADE);
    CHECK(Vector3::Distance(snowman->ViewObjectPosition(), taken) >= 3);
    for (int piece = 0; piece < 4; ++piece) {
        if (piece == 2) {
            Player::Current()->Save();
            Restart(60);
            CloseWindows();
            snowman = The<EntitySnowman>();
        }
        CHECK(PiecesSeen() == piece);
        ServeSanta();
        CloseWindows();
        GameCamera::instance()->ShowInstant(snowman->ViewObjectWorldPosition());
        Frames(1);
        Picture("square_snowman_" + std::to_string(piece));
    }
    Frames(300);
    CHECK(IsDone("build_snowman"));
    CHECK(snowman->CurrentEntityState() == EntityState::NONE);
    CHECK(snowman->CurrentQuest());
    CloseWindows();
    Picture("square_done");

    // Nothing is lost on a visit.
    int wish = snowman->CurrentQuest()->ID;
    std::size_t customers = EntityCitizen::Customers().size();
    for (int visit = 0; visit < 2; ++visit) {
        Player::Current()->Save();
        ServerDataTransfer::SaveDataOnPref("42", Player::param(), "42");
        Players::LoadFriend("42");
        Frames(120);
        // A friend's Santa asks the player for nothing new.
        Ref<EntitySanta> santa = Player::Active()->Entities->GetEntity<EntitySanta>();
        santa->CancelQuest();
        CHECK_FALSE(santa->CurrentQuest());
        Players::ReturnHome();
        Frames(120);
    }
    CHECK(The<EntitySnowman>()->CurrentQuest()->ID == wish);
    CHECK(The<EntitySanta>()->ViewObject);
    CHECK(EntityCitizen::Customers().size() <= customers);
}

TEST_CASE_FIXTURE(SnowySquare,
                  "Joy is shown until five seconds after its last change, and leads to the tree") {
    AreaManager::GetArea(5)->Set(true, true);
    AreaManager::GetArea(5)->Apply(true);
    Frames(120);
    Listen();
    CloseWindows();
    auto isShown = [] { return GUIManager::GetWindow<UIChristmasTreeIndicator>()->IsOpened(); };
    Give(60, 5);
    Frames(180);
    Give(60, 5);
    Frames(270);
    CHECK(isShown());
    Frames(60);
    CHECK_FALSE(isShown());
    Give(60, 5);
    Frames(30);
    Picture("joy");
    GameCamera::instance()->ShowInstant({12, 0, 12});
    CHECK(Tap("HUD/Joy"));
    Frames(120);
    Vector2 tree = OnScreen(The<EntityChristmasTree>()->ViewObjectWorldPosition());
    CHECK((tree - Vector2(640, 360)).Length() < 150);
}

TEST_CASE_FIXTURE(SnowySquare, "Who leaves Santa's tree as it is gets the next quests all the same") {
    AreaManager::GetArea(5)->Set(true, true);
    AreaManager::GetArea(5)->Apply(true);
    Frames(120);
    Listen();
    auto* sleds = The<EntitySleds>();
    Give(sleds->Tasks.at(0));
    TapOn(sleds, 0.3f);
    CHECK(Tap("Orders/Detail/Send"));
    Frames(60);
    CloseWindows();
    Claim("snowy_square");
    Wait(6);
    CloseWindows();
    Frames(120);
    Picture("square_left");
    CHECK_FALSE(IsDone("snowy_square"));
    Wait(80);
    CloseWindows();
    CHECK(IsDone("snowy_square"));
    CHECK(Quests().GetActive(QuestDatabase::instance()->Item("tree_joy")));
}
