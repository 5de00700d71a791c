#include <doctest/doctest.h>

#include "engine/motion/Animator.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Zones/AreaManager.h"
#include "tests/game/TestTown.h"

namespace {

class CastleTown : public TestTown {
public:
    EntityBase* Castle() { return Player::Current()->Entities->GetEntity("castle"); }
    int Count(const char* name) {
        return int(std::ranges::count(Player::Current()->Entities->GetEntities(), std::string(name),
                                      [](const Ref<EntityBase>& entity) { return entity->name(); }));
    }
    // With so many of its quests done.
    void Show(int done) {
        QuestList& quests = Player::Current()->Quests->QuestsCharacter;
        quests.EraseProgress();
        for (int i = 0; i < done; ++i) quests.ForceCompleteQuest(quests.Quests()[std::size_t(i)]);
        Castle()->ViewObjectDestroy();
        Castle()->ViewObjectCreate();
        Frames(3);
    }
};

}  // namespace

TEST_CASE_FIXTURE(CastleTown, "The castle shows how far its quests are, and who waits for them") {
    Ref<GameCamera> camera = GameCamera::instance();
    camera->ShowInstant(Castle()->ViewObjectWorldPosition());
    struct Case {
        int done, level;
        const char* look;
        int princesses, princes;
    };
    const Case cases[] = {{0, 9, "ruin", 1, 0},
                          {0, 10, "ruin", 1, 1},
                          {1, 10, "broken_1", 1, 0},
                          {2, 10, "broken_2", 1, 0},
                          {3, 10, "broken_2", 0, 0}};
    for (const Case& test : cases) {
        CAPTURE(test.done);
        CAPTURE(test.level);
        Player::Current()->SetLevel(test.level);
        Show(test.done);
        CHECK(Castle()->GetViewComponent<Animator>()->StateName() == test.look);
        CHECK(Count("princess") == test.princesses);
        CHECK(Count("prince") == test.princes);
        Picture("castle_" + std::to_string(test.done) + "_" + std::to_string(test.level));
    }
}

TEST_CASE_FIXTURE(CastleTown,
                  "The castle tells its level once its land is open, and its guests aren't saved") {
    auto tap = [&] {
        return Extensions::Execute(Castle()->GetData<ComponentMapObjectData>()->OnSelectFirst, true);
    };
    auto isTold = [] { return SoaringText::instance()->IsActive(); };
    Player::Current()->SetLevel(9);
    CHECK(tap());
    CHECK_FALSE(isTold());
    AreaManager::GetArea(4)->Set(true, true);
    CHECK_FALSE(tap());
    CHECK(isTold());
    Picture("castle_level");
    SoaringText::instance()->Hide();
    Player::Current()->SetLevel(10);
    CHECK(tap());

    Show(0);
    Restart(10);
    CHECK(Count("castle") == 1);
    CHECK(Count("princess") == 1);
    CHECK(Count("prince") == 1);
}

TEST_CASE_FIXTURE(CastleTown, "The castle's walls rise as soon as the prince has what he asked for") {
    Player::Current()->SetLevel(10);
    AreaManager::GetArea(4)->Set(true, true);
    Show(0);
    ZQQuestManager& quests = *Player::Current()->Quests;
    Give({Stack("plank", 8), Stack("nail", 12)});
    quests.Begin(true);
    const QuestData* walls = quests.QuestsCharacter.Quests()[0];
    Frames(90);
    REQUIRE(quests.QuestPendingBegin(walls));
    Frames(30);
    REQUIRE(quests.GetReward(quests.GetActive(walls)));
    Frames(120);
    CHECK(quests.IsComplete(walls));
    CHECK(Castle()->GetViewComponent<Animator>()->StateName() == "broken_1");
    CHECK(Count("princess") == 1);
    CHECK(Count("prince") == 0);
}
