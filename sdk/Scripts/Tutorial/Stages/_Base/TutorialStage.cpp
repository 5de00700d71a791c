#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStageView.h"
#include "sdk/Scripts/Tutorial/TutorialBase.h"
#include "sdk/Scripts/Tutorial/Tutorials.h"
#include "sdk/Scripts/User/Player.h"

void TutorialStage::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("View", View)("customName", customName);
}

std::string TutorialStage::Autoname() const {
    return Text::Split(GetClass().Text("Name"), '/').back();
}

void TutorialStage::StageBegin() {
    isComplete = false;
    isPlaying = true;
    try {
        OnStageBegin(this);
        Begin();
    } catch (...) {
        // A lesson that stands still would forbid saving for good.
        Log::Error(name() + " failed to begin: " + Extensions::DescribeFailure());
        Complete();
    }
}

void TutorialStage::StageEnd() {
    isComplete = true;
    isPlaying = false;
    Tutorials::OnUpdate.Remove(this, &TutorialStage::StageUpdate);
    try {
        End();
    } catch (...) {
        Log::Error(name() + " failed to end: " + Extensions::DescribeFailure());
    }
}

void TutorialStage::Complete() {
    if (isComplete) return;
    isComplete = true;
    if (!Owner && !FindOwner()) return;
    TutorialStage* current = Owner->currentStage();
    if (!current || current == this) Owner->TryContinue();
}

bool TutorialStage::FindOwner() {
    Log::Error("Owner is not assigned: " + name());
    for (ITutorialStageController* controller : GetObject()->GetComponents<ITutorialStageController>()) {
        if (!Extensions::Contains(controller->GetStages(), this)) continue;
        Owner = controller;
        return true;
    }
    Log::Error("Owner not found in components!");
    return false;
}

void TutorialStage::CompleteDelayed(float seconds) {
    Ref<Player> player = Player::Current();
    if (isComplete || !player || !player->IsRunning()) return;
    isComplete = true;
    StartRoutine(player, ContinueAfter(seconds));
}

Routine TutorialStage::ContinueAfter(float seconds) {
    co_await Seconds(seconds);
    if (Owner) Owner->TryContinue();
}

void TutorialStage::EnableUpdate() {
    Tutorials::OnUpdate.Add(this, &TutorialStage::StageUpdate);
}

bool TutorialStage::IsStopped(ITutorialStageController* controller) {
    auto* base = dynamic_cast<TutorialBase*>(controller);
    return !base || !base->IsPlaying();
}

// ---- Targets ----

TutorialStage::EntityList TutorialStage::LivingTargets() const {
    EntityList living = Owner->Targets();
    std::erase_if(living, [](const Ref<EntityBase>& entity) { return !entity; });
    return living;
}

TutorialStage::ObjectList TutorialStage::LivingUITargets() const {
    ObjectList living = Owner->UITargets();
    std::erase_if(living, [](const Ref<SceneObject>& object) { return !object; });
    return living;
}

TutorialStage::ObjectList TutorialStage::TargetViews() const {
    ObjectList views;
    for (const Ref<EntityBase>& entity : LivingTargets()) {
        if (SceneObject* view = entity->ViewGameObject()) views.emplace_back(view);
    }
    return views;
}

TutorialStage::ObjectList TutorialStage::AllViews() const {
    ObjectList views = TargetViews();
    ObjectList others = LivingUITargets();
    views.insert(views.end(), others.begin(), others.end());
    return views;
}

void TutorialStage::AddTarget(SceneObject* object) {
    auto view = object ? object->GetComponent<EntityView>() : nullptr;
    if (view && view->Entity) {
        Owner->Targets().push_back(view->Entity);
    } else if (object) {
        Owner->UITargets().emplace_back(object);
    }
}

void TutorialStage::TargetsChanged() {
    GameCamera::UpdateRestrictions();
}
