#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetTargetDynamic.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tutorial/DynamicTarget.h"

void TutorialActionSetTargetDynamic::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("TargetName", TargetName)("WaitToAppear", WaitToAppear)("ApplyArrow", ApplyArrow)("Side", Side)(
        "ArrowRotation", ArrowRotation)("AutoUpdate", AutoUpdate);
}

void TutorialActionSetTargetDynamic::Begin() {
    Root()->OnStopEvent.Remove(this, &TutorialActionSetTargetDynamic::TrueEnd);
    StopFollowing();
    Owner->Targets().clear();
    Owner->UITargets().clear();
    TargetsChanged();
    DynamicTarget::OnAnyEnabled.Add(this, &TutorialActionSetTargetDynamic::OnMarkerEnabled);
    DynamicTarget::OnAnyDisabled.Add(this, &TutorialActionSetTargetDynamic::ReCheckTargets);
    if (TargetName.Value().empty() || CheckTargets() || !WaitToAppear) Complete();
}

bool TutorialActionSetTargetDynamic::CheckTargets(const DynamicTarget* leaving) {
    const DynamicTarget::List* markers = DynamicTarget::Find(TargetName);
    found = markers ? *markers : DynamicTarget::List();
    std::erase_if(found,
                  [leaving](const Ref<DynamicTarget>& marker) { return !marker || marker == leaving; });
    FloatingGUI::Hide(PointerOwner());
    if (found.empty() && !leaving) return false;
    if (ApplyArrow && !found.empty()) {
        FloatingGUI::ArrowShow(PointerOwner(), found.front()->GetObject(), Side, ArrowRotation);
    }
    Owner->Targets().clear();
    Owner->UITargets().clear();
    for (const Ref<DynamicTarget>& marker : found) AddTarget(marker->GetObject());
    TargetsChanged();
    if (found.empty()) return false;
    Complete();
    return true;
}

void TutorialActionSetTargetDynamic::ReCheckTargets(DynamicTarget* marker) {
    if (Extensions::Contains(found, Ref<DynamicTarget>(marker))) CheckTargets(marker);
}

void TutorialActionSetTargetDynamic::End() {
    if (AutoUpdate) {
        Root()->OnStopEvent.Add(this, &TutorialActionSetTargetDynamic::TrueEnd);
    } else {
        StopFollowing();
    }
}

void TutorialActionSetTargetDynamic::TrueEnd(ITutorialStageController* root) {
    if (!IsStopped(root)) return;
    root->OnStopEvent.Remove(this, &TutorialActionSetTargetDynamic::TrueEnd);
    StopFollowing();
    FloatingGUI::Hide(PointerOwner());
}

void TutorialActionSetTargetDynamic::StopFollowing() {
    DynamicTarget::OnAnyEnabled.Remove(this, &TutorialActionSetTargetDynamic::OnMarkerEnabled);
    DynamicTarget::OnAnyDisabled.Remove(this, &TutorialActionSetTargetDynamic::ReCheckTargets);
}
