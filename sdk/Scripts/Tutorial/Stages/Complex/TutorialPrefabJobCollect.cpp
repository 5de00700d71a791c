#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobCollect.h"

#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void TutorialPrefabJobCollect::Subscribe() {
    ComponentJobQueueData::OnGlobalDropsClaimed.Add(this, &TutorialPrefabJobCollect::OnDropsClaimed);
    // There is no recipe to choose.
    Item = nullptr;
}

void TutorialPrefabJobCollect::Unsubscribe() {
    ComponentJobQueueData::OnGlobalDropsClaimed.Remove(this, &TutorialPrefabJobCollect::OnDropsClaimed);
}

void TutorialPrefabJobCollect::ShowTapArrow() {
    AddCall([this] { PointAtDrop(); });
}

// At its bubble, which is what the player taps.
void TutorialPrefabJobCollect::PointAtDrop() {
    FloatingGUI::Hide(PointerOwner());
    EntityBase* target = Extensions::First(LivingTargets());
    SceneObject* bubbles = target ? target->BubbleNode() : nullptr;
    if (bubbles && bubbles->ChildCount() > 0) {
        FloatingGUI::ArrowShow(PointerOwner(), bubbles, Vector3::Up());
    } else {
        FloatingGUI::ArrowShow(PointerOwner(), target, Vector3::Up());
    }
}
