/*
 * Plays through the Christmas events of a small town: a tree that turns joy into presents, a
 * snowman, Santa and his sleds. Each test builds entities from their rows, lets a few frames pass,
 * then adds items to the storage or hands goods over. It checks return values, saved records and
 * what the scene shows. The frame counts pick the stage of an animation that a test looks at, so a
 * change in an animation's length can fail tests here.
 */
#include "engine/motion/Animator.h"
#include "game/christmas/ChristmasTreeView.h"
#include "game/christmas/EntityChristmasTree.h"
#include "game/christmas/EntitySanta.h"
#include "game/christmas/EntitySleds.h"
#include "game/christmas/EntitySnowman.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "tests/sdk/ItemsTown.h"

namespace {

struct ChristmasTown : ItemsTown {
    static constexpr int wheat = 10, joy = 30, bauble = 31;

    // The cast is not checked at run time, so T has to be the class that the row of this name
    // builds.
    template <class T>
    T* Build(const char* name) {
        return static_cast<T*>(ItemsTown::Build(Row(name)));
    }
    // With one present order of 4 planks and 2 loaves, and one that no storage holds.
    EntityChristmasTree* BuildTree(int treeLevel = 0) {
        // The fields are set before the first frames run, so the tree is already set up when it
        // gets its first updates.
        auto* tree = Build<EntityChristmasTree>("tree");
        tree->joyItem = joy;
        tree->joyGenerator = 50;
        tree->TreeLevel = treeLevel;
        Frames(5);
        return tree;
    }
    void HandOver(EntityNPC* character) { CHECK(character->TryCompleteQuest()); }
};

// Needs a tree whose view exists and has all three children, because each result of FindChild is
// used at once. An active present adds 1.
int PresentsOut(EntityChristmasTree* tree) {
    int count = 0;
    for (const char* present : {"1", "2", "3"})
        count += tree->ViewGameObject()->FindChild(present)->IsActive();
    return count;
}

std::string Picture(EntityChristmasTree* tree) {
    return tree->GetViewComponentInChildren<Animator>()->StateName();
}

}  // namespace

TEST_CASE_FIXTURE(ChristmasTown, "the joy that a tree needs stays the same until its presents are opened") {
    player->SetLevel(9);
    EntityChristmasTree* tree = BuildTree();
    // 50 joy for each of the 9 levels.
    CHECK(tree->JoyNeeded == 450);
    int ready = 0;
    tree->OnRewardReady.Add(tree, [&] { ++ready; });
    Add(joy, 449);
    CHECK_FALSE(tree->TryTakeReward());
    // 449 + 11 = 460 passes the 450 that are needed. The next 10 find the tree ready already, so
    // the event must not come a second time.
    for (int more : {11, 10}) Add(joy, more);
    CHECK(ready == 1);
    player->SetLevel(10);
    // The need was settled at level 9, and a new level doesn't raise it while the presents wait.
    CHECK(tree->JoyNeeded == 450);
    CHECK(tree->TryTakeReward());
    CHECK(tree->JoyNeeded == 545);
    // All 470 joy are gone, not just the 450 that were needed.
    CHECK(items->ItemCount(joy) == 0);
    CHECK(items->ItemCount(wood) == 4);

    JsonObject record = JsonObject::FromJson(tree->Serialize().ToJson());
    // The level drops before the tree is restored, so the 545 can only come from the record.
    player->SetLevel(1);
    auto* restored = static_cast<EntityChristmasTree*>(ItemsTown::Build(Row("tree")));
    restored->Deserialize(record);
    Frames(3);
    CHECK(restored->JoyNeeded == 545);
}

TEST_CASE_FIXTURE(ChristmasTown, "presents that don't fit stay under the tree") {
    EntityChristmasTree* tree = BuildTree();
    Add(joy, 50);
    CHECK(tree->TryTakeReward());
    Add(joy, 50);
    // The next order is the one that no storage holds. The second tap shows that the first refusal
    // changed nothing: the joy is still there and no quest stays active.
    for (int tap = 0; tap < 2; ++tap) CHECK_FALSE(tree->TryTakeReward());
    CHECK(items->ItemCount(joy) == 50);
    CHECK(player->Tasks->ActiveQuests.empty());
}

TEST_CASE_FIXTURE(ChristmasTown,
                  "a decoration lets the tree grow by half its worth rounded to the even side") {
    EntityChristmasTree* tree = BuildTree();
    CHECK_FALSE(tree->UseDecoration(bauble));
    // Halves go to the even neighbour: 1.5 and 2.5 both give 2, and 3.5 gives 4. Rounding halves
    // up would give 3 for 2.5.
    for (auto [worth, growth] : {std::pair(1.5f, 2), {2.5f, 2}, {3.5f, 4}}) {
        // The table hands out const rows. The cast changes the shared row itself, which is where
        // the tree finds the worth.
        const_cast<ItemData*>(ItemDatabase::instance()->Item(bauble))->ExpOnUse = worth;
        Add(bauble, 1);
        int before = tree->TreeLevel;
        CHECK(tree->UseDecoration(bauble));
        CHECK(tree->TreeLevel - before == growth);
    }
    CHECK(items->ItemCount(joy) == 15);
    CHECK_FALSE(tree->UseDecoration(wheat));
}

TEST_CASE_FIXTURE(ChristmasTown, "the last decoration brings a larger tree and all presents") {
    // Level 9 is just below the change of size, so a single decoration takes the tree from small
    // to medium.
    EntityChristmasTree* tree = BuildTree(9);
    CHECK(Picture(tree) == "small");
    // 48 is short of the 50 joy that fill the tree in other tests. The joy that comes with the
    // decoration makes up the rest.
    Add(joy, 48);
    Add(bauble, 1);
    CHECK(tree->UseDecoration(bauble));
    Frames(30);
    CHECK(PresentsOut(tree) == 3);
    // The presents come out while the tree still has its small picture. The medium one follows
    // many frames later.
    CHECK(Picture(tree) == "small_full");
    Frames(240);
    CHECK(Picture(tree) == "medium_full");
    CHECK(PresentsOut(tree) == 3);
}

TEST_CASE_FIXTURE(ChristmasTown, "each good flies out of a present of its own") {
    EntityChristmasTree* tree = BuildTree();
    Add(joy, 50);
    Frames(30);
    // Maps the name of the object that goods fly from to the names of those goods, in the order of
    // their flights.
    std::map<std::string, std::string> flights;
    items->ItemUpdatedEventEnd.Add(tree, [&](int id, int, SceneObject* from, DisplayType, bool) {
        if (from) flights[from->name] += ItemDatabase::instance()->Item(id)->name + " ";
    });
    CHECK(tree->TryTakeReward());
    // Only the joy moves at once. The goods of the order wait for their presents to open.
    CHECK(flights == std::map<std::string, std::string>{{"Tree", "joy "}});
    // The test starts anew for each SUBCASE, so all three ways to finish begin with the same
    // presents and must lead to the same flights.
    SUBCASE("one present after the other") {
        Frames(240);
    }
    SUBCASE("or at once when the tree is full again") {
        Frames(60);
        Add(joy, 50);
    }
    SUBCASE("or when nobody sees it any more") {
        Frames(60);
        tree->ViewObjectDestroy();
        Frames(1);
    }
    // 2 loaves and 4 planks make 6 goods, so each of the 3 presents holds two.
    CHECK(flights["1"] == "bread plank ");
    CHECK(flights["2"] == "bread plank ");
    CHECK(flights["3"] == "plank plank ");
    Frames(60);
    // Without a view there are no presents to count, as in the last subcase.
    if (tree->ViewObject) CHECK(PresentsOut(tree) == (tree->RewardReady() ? 3 : 0));
}

TEST_CASE_FIXTURE(ChristmasTown, "a tree caught while it changes keeps its size") {
    EntityChristmasTree* tree = BuildTree(9);
    Add(bauble, 1);
    CHECK(tree->UseDecoration(bauble));
    // This lands in the middle of the change, while the picture is shrunk. The joy then asks for
    // another picture, which must not leave the tree at the smaller scale.
    Frames(205);
    SceneObject* picture = tree->ViewGameObject()->FindChild("Tree");
    CHECK(picture->LocalScale().x < 0.9f);
    Add(joy, 50);
    Frames(1);
    CHECK(picture->LocalScale().x == 1);
    CHECK(Picture(tree) == "medium_full");
}

TEST_CASE_FIXTURE(ChristmasTown, "a snowman is built of what Santa gets") {
    auto* santa = Build<EntitySanta>("santa");
    auto* snowman = Build<EntitySnowman>("snowman");
    Frames(5);
    REQUIRE(snowman->CurrentQuest());
    // In this state the snowman has no wish of his own and notes what Santa is given, in the order
    // of delivery.
    snowman->StateChange(EntityState::UPGRADE);
    CHECK_FALSE(snowman->CurrentQuest());
    HandOver(santa);
    HandOver(santa);
    CHECK(snowman->ItemsAcquired == std::vector{bread, wheat});

    // The trip through text shows that the list survives as a save would hold it.
    JsonObject record = JsonObject::FromJson(snowman->Serialize().ToJson());
    snowman->Destroy(false, true);
    snowman = Build<EntitySnowman>("snowman");
    snowman->Deserialize(record);
    Frames(5);
    CHECK(snowman->ItemsAcquired == std::vector{bread, wheat});
    CHECK_FALSE(snowman->CurrentQuest());

    snowman->StateChange(EntityState::NONE);
    REQUIRE(snowman->CurrentQuest());
    HandOver(snowman);
    // Santa still takes goods, but the snowman no longer counts them, and his record has no list
    // either.
    HandOver(santa);
    CHECK(snowman->ItemsAcquired.size() == 2);
    CHECK_FALSE(snowman->Serialize().ContainsKey("i"));
}

TEST_CASE_FIXTURE(ChristmasTown, "who is gone wishes for nothing") {
    for (int visit = 0; visit < 3; ++visit) {
        auto* santa = Build<EntitySanta>("santa");
        auto* snowman = Build<EntitySnowman>("snowman");
        Frames(5);
        // Were anyone left over from the visit before, there would be more than 2.
        CHECK(EntityCitizen::Customers().size() == 2);
        santa->Destroy(false, true);
        snowman->Destroy(false, true);
    }
    CHECK(EntityCitizen::Customers().empty());
    CHECK(player->Tasks->ActiveQuests.empty());
}

TEST_CASE_FIXTURE(ChristmasTown, "the one Santa of a town stays away until his sleigh is emptied") {
    auto* santa = Build<EntitySanta>("santa");
    auto* sleds = Build<EntitySleds>("sleds");
    sleds->taskGenerator = 53;
    // The reward now waits for TakeRewards. Until then Santa stays away, even after the trip is
    // over and even if his view is asked for directly.
    sleds->DoPendRewards = true;
    Frames(5);
    CHECK(santa->ViewObject);
    Add(bread, 1);
    sleds->TryCompleteQuest(sleds->Tasks.at(0));
    CHECK_FALSE(santa->ViewObject);
    santa->ViewObjectCreate();
    CHECK_FALSE(santa->ViewObject);
    Wait(60);
    CHECK_FALSE(santa->ViewObject);
    CHECK(sleds->TakeRewards());
    CHECK(items->ItemCount(joy) == 10);
    Wait(4);
    CHECK(santa->ViewObject);
    CHECK(player->Entities->GetEntities<EntitySanta>().size() == 1);
}

TEST_CASE_FIXTURE(ChristmasTown, "sleds that pay at once complete their orders too") {
    auto* sleds = Build<EntitySleds>("sleds");
    sleds->taskGenerator = 53;
    Frames(5);
    Add(bread, 1);
    // Without pending rewards the joy is paid in this call, but the sleds still leave and take no
    // order until they are back.
    sleds->TryCompleteQuest(sleds->Tasks.at(0));
    CHECK(items->ItemCount(joy) == 10);
    CHECK(items->ItemCount(bread) == 0);
    CHECK_FALSE(sleds->IsAvailable());
    // The trip is short, and Santa comes with the sleigh.
    for (int trip = 0; trip < 2; ++trip) {
        Wait(60);
        REQUIRE(sleds->IsAvailable());
        // The test builds no Santa, so he came with the sleds. The second trip must not add
        // another.
        CHECK(player->Entities->GetEntities<EntitySanta>().size() == 1);
        Add(bread, 1);
        if (trip == 0) sleds->TryCompleteQuest(sleds->Tasks.at(0));
    }
}
