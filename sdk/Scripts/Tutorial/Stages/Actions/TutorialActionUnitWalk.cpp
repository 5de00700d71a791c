#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionUnitWalk.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Tutorial/TutorialActionMoveReactor.h"
#include "sdk/Scripts/Units/Unit.h"

namespace {

// None when the unit doesn't walk by itself.
TutorialActionMoveReactor* ReactorOf(const Unit* unit) {
    EntityView* view = unit->View();
    return view ? dynamic_cast<TutorialActionMoveReactor*>(view->Entity.Get()) : nullptr;
}

}  // namespace

void TutorialActionUnitWalk::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("FirstTargetOnly", FirstTargetOnly)("WaitForComplete", WaitForComplete);
}

void TutorialActionUnitWalk::Begin() {
    waitList.clear();
    for (const Ref<SceneObject>& object : AllViews()) {
        Ref<Unit> unit = object ? object->GetComponentInChildren<Unit>() : nullptr;
        if (!unit) continue;
        Move(unit);
        if (FirstTargetOnly) break;
    }
    if (!WaitForComplete || waitList.empty()) return Complete();
    EnableUpdate();
}

// One that is gone or switched off on its way never says that it stopped.
void TutorialActionUnitWalk::StageUpdate() {
    for (const Ref<Unit>& unit : std::vector(waitList)) {
        if (unit && !unit->IsRunning()) Forget(unit);
    }
    std::erase(waitList, nullptr);
    if (waitList.empty()) Complete();
}

void TutorialActionUnitWalk::Move(Unit* unit) {
    if (auto* reactor = ReactorOf(unit)) reactor->TutorialMoveBegin();
    // The end of a walk that it is on already isn't meant.
    unit->StopWalking();
    unit->OnStop.Add(this, &TutorialActionUnitWalk::StopChecker);
    waitList.emplace_back(unit);
    if (!SendOff(unit)) Forget(unit);
}

void TutorialActionUnitWalk::Forget(Unit* unit) {
    unit->OnStop.Remove(this, &TutorialActionUnitWalk::StopChecker);
    std::erase(waitList, Ref<Unit>(unit));
    if (auto* reactor = ReactorOf(unit)) reactor->TutorialMoveEnd();
}

void TutorialActionUnitWalk::StopChecker(Unit* unit) {
    Forget(unit);
    if (waitList.empty() && IsPlaying()) Complete();
}
