#include <doctest/doctest.h>

#include "game/Scripts/GUI/Windows/Production/UIFactory.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "tests/game/TestTown.h"

namespace {

struct WorkTown : TestTown {
    WorkTown() { Frames(120); }
    std::vector<EntityProducer*> All(const char* name) {
        return Player::Current()->Entities->GetEntities<EntityProducer>(
            EntityDatabase::instance()->Item(name));
    }
    Vector2 At(const EntityBase* entity) { return OnScreen(entity->ViewObjectWorldPosition()); }
    Vector2 Middle(SceneObject* widget) {
        Vector3 corners[4];
        RectangleNode::Of(widget)->WorldCorners(corners);
        return {(corners[0].x + corners[2].x) / 2, 720 - (corners[0].y + corners[2].y) / 2};
    }
    // Lifts the first cell and passes it over the producers.
    void Stroke(const std::vector<EntityProducer*>& producers, const char* picture) {
        SceneObject* cell = UIFeedBase::GetItemObject(nullptr, true);
        REQUIRE(cell);
        Vector2 at = Middle(cell);
        Press(at);
        Frames(3);
        for (EntityProducer* producer : producers) {
            for (int i = 1; i <= 6; ++i) {
                Move(at + (At(producer) - at) * (float(i) / 6));
                Frames(1);
            }
            at = At(producer);
        }
        Frames(2);
        Picture(picture);
        Release(at);
        Frames(30);
    }
};

}  // namespace

TEST_CASE_FIXTURE(WorkTown, "One stroke plants six fields, another harvests them") {
    std::vector<EntityProducer*> fields = All("field");
    REQUIRE(fields.size() == 6);
    Items().AddItem(Stack("wheat", 10), nullptr, StatisticTag::DEBUG);
    int wheat = Items().ItemCount("wheat");
    TapAt(At(fields[0]));
    Frames(40);
    Picture("work_0_seeds");
    Stroke(fields, "work_1_planting");
    for (EntityProducer* field : fields) CHECK(field->IsWorking());
    CHECK(Items().ItemCount("wheat") == wheat - 6);
    CHECK_FALSE(UIFeedBase::CurrentFeedWindow);
    TapAt(At(fields[1]));
    Frames(60);
    Picture("work_2_growing");
    REQUIRE(GUIManager::GetOpened<UIProgressInterface>());
    CHECK(UIProgressInterface::GetElement<UIProgressInterface>()->GetTargets().size() == 6);
    WindowBase::Close<UIProgressInterface>();
    for (EntityProducer* field : fields) field->jobs->DoCurrentJob();
    Frames(90);
    TapAt(At(fields[0]));
    Frames(40);
    Picture("work_3_ripe");
    wheat = Items().ItemCount("wheat");
    Stroke(fields, "work_4_harvest");
    Frames(200);
    CHECK(Items().ItemCount("wheat") == wheat + 18);
    CHECK(errors == "");
}

TEST_CASE_FIXTURE(WorkTown, "A recipe is dragged into the bakery's queue") {
    Items().AddItem(Stack("flour", 9), nullptr, StatisticTag::DEBUG);
    EntityProducer* bakery = All("bakery").front();
    int flour = Items().ItemCount("flour");
    TapAt(At(bakery));
    Frames(60);
    Picture("work_5_bakery");
    REQUIRE(GUIManager::GetOpened<UIFactory>());
    Stroke({bakery}, "work_6_baking");
    CHECK(bakery->IsWorking());
    CHECK(Items().ItemCount("flour") == flour - 2);
    Stroke({bakery}, "work_7_baking");
    Frames(30);
    Picture("work_8_queue");
    CHECK(bakery->jobs->GetJobs().size() == 2);
    CHECK(errors == "");
}
