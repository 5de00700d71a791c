#include <doctest/doctest.h>

#include <algorithm>

#include "engine/motion/Animator.h"
#include "game/Scripts/FarmBarn/FarmBarnAnimatorsController.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "tests/game/TestTown.h"

namespace {

const Vector3 ground(16, 0, 9);

struct FarmTown : TestTown {
    Ref<ComponentJobQueueData> queue;
    Ref<FarmBarnAnimatorsController> farm;

    FarmTown() { Frames(120); }
    void Build(const char* name) {
        EntityBase* entity = EntityBase::Create(EntityDatabase::instance()->Item(name), ground, 0,
                                                Player::Current()->Entities);
        GameCamera::instance()->ShowInstant(ground);
        GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Close, true);
        Frames(30);
        queue = entity->GetData<ComponentJobQueueData>();
        farm = entity->GetViewComponentInChildren<FarmBarnAnimatorsController>();
    }
    void Work(const char* product) { queue->AddJob(ItemDatabase::instance()->Item(product)); }
    bool Has(std::size_t member, FarmBarmAnimState state) {
        return farm->animators[member]->currentState == state;
    }
    int Count(FarmBarmAnimState state) {
        return int(std::ranges::count(farm->animators, state, &FarmBarnAnimator::currentState));
    }
};

}  // namespace

TEST_CASE_FIXTURE(FarmTown, "Plants sprout from where the finger was, and show how far they are") {
    Build("vegetable_garden");
    Vector2 finger = OnScreen(farm->animators[0]->myPosition());
    Press(finger);
    Frames(1);
    Work("carrot");
    Frames(2);
    CHECK(Has(0, FarmBarmAnimState::grow));
    CHECK(Count(FarmBarmAnimState::grow) == 1);
    Release(finger);
    Frames(40);
    Picture("garden_0_sprouts");
    int sprouted = Count(FarmBarmAnimState::grow);
    CHECK(sprouted > 2);
    CHECK(sprouted < 9);
    Frames(180);
    CHECK(Count(FarmBarmAnimState::grow) == 9);

    std::string stages;
    for (int second = 0; second < 60; ++second) {
        std::string stage = farm->animators[4]->GetComponent<Animator>()->StateName() + " ";
        if (!stages.ends_with(stage)) stages += stage;
        Frames(60);
    }
    Picture("garden_1_ripe");
    CHECK(stages == "grow_carrot_1 grow_carrot_2 grow_carrot_3 ready_carrot ");
    queue->ClaimDropAll();
    Frames(240);
    Picture("garden_2_empty");
    CHECK(Count(FarmBarmAnimState::harvest) == 9);
    // Ten times as long as its recipe says.
    queue->AddJob(10 * queue->Settings()->RecipeList[0]->Time);
    Frames(240);
    CHECK(farm->animators[4]->GetComponent<Animator>()->StateName() == "grow_carrot_1");
}

TEST_CASE_FIXTURE(FarmTown, "Animals set out one after another, and stand still when the work is done") {
    Build("sheep_pen");
    Work("wool");
    Frames(2);
    CHECK(Count(FarmBarmAnimState::grow) == 1);
    Frames(120);
    CHECK(Count(FarmBarmAnimState::grow) == 3);
    Vector3 before = farm->animators[0]->myPosition();
    Frames(400);
    Picture("pen_0_walking");
    CHECK(Vector3::Distance(before, farm->animators[0]->myPosition()) > 0.1f);
    for (const Ref<FarmBarnAnimator>& sheep : farm->animators) {
        CHECK(Vector3::Distance(sheep->myPosition(), ground) < 1.6f);
    }
    queue->DoCurrentJob();
    Frames(5);
    before = farm->animators[0]->myPosition();
    Frames(120);
    CHECK(Count(FarmBarmAnimState::ready) == 3);
    CHECK(farm->animators[0]->myPosition() == before);
}
