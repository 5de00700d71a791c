/*
 * Checks that a Storage shrinks its Slider object to show how full the storage is, and that the
 * bar waits while item changes are held back in a batch.
 */
#include "sdk/Scripts/Items/Storage.h"
#include "tests/sdk/ItemsTown.h"

TEST_CASE("a storage's bar is as high as the storage is full, and moves when the items are shown") {
    ItemsTown town;
    SceneObject* bar = town.player->GetObject()->GetScene()->AddObject("Bar");
    bar->SetLocalPosition({1, 4, 2});
    bar->SetLocalScale({3, 2, 1});
    auto* frame = Create<SceneObject>("Frame");
    frame->AddComponent<Storage>()->Slider = bar;
    bar->GetScene()->Add(frame);
    CHECK(bar->LocalScale() == Vector3(3, 0, 1));
    PlayerItems::EffectDelayBegin();
    town.Add(town.wood, 30);
    PlayerItems::EffectStack batch = PlayerItems::EffectDelayEnd();
    CHECK(bar->LocalScale() == Vector3(3, 0, 1));
    town.items->EffectDelayExecute(batch);
    // At half full, the height of 2 and the y position of 4 are both halved.
    CHECK(bar->LocalScale() == Vector3(3, 1, 1));
    CHECK(bar->LocalPosition() == Vector3(1, 2, 2));
}
