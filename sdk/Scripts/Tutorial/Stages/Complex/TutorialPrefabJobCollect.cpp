#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabJobCollect.h"

void TutorialPrefabJobCollect::Subscribe() {
    ComponentJobQueueData::OnGlobalDropsClaimed.Add(this, &TutorialPrefabJobCollect::OnDropsClaimed);
    // There is no recipe to choose.
    Item = nullptr;
}

void TutorialPrefabJobCollect::Unsubscribe() {
    ComponentJobQueueData::OnGlobalDropsClaimed.Remove(this, &TutorialPrefabJobCollect::OnDropsClaimed);
}
