/*
 * Runs a list of stages one after another. Begin tells of the start and opens the first stage,
 * TryContinue ends a complete stage and opens the next, and running past the last one leads to
 * Stop. The position is kept in stageIndex, which is -1 when there is no current stage. Listeners
 * may call back into the object while they are told, so several steps look at the state again
 * afterwards.
 */
#include "sdk/Scripts/Tutorial/TutorialBase.h"

#include <numeric>

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"

// A listener that fails doesn't hold up the lesson.
using Extensions::Tell;

void TutorialBase::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Stages", Stages);
}

void TutorialBase::OnEnabled() {
    RefreshLinks();
}

TutorialStage* TutorialBase::Stage() const {
    // The callers count on null both for -1 and for an index past the last stage.
    return Extensions::Get(Stages, stageIndex);
}

void TutorialBase::SetStage(TutorialStage* stage) {
    stageIndex = stage ? Extensions::IndexOf(Stages, stage) : -1;
}

std::string TutorialBase::InstancePrefix() const {
    const std::string& name = GetObject()->name;
    std::size_t end = 0;
    // Moves on by whole characters, so that multi-byte text isn't cut within one. A shorter name
    // is taken whole.
    for (int i = 0; i < 4 && end < name.size(); ++i) Text::NextCharacter(name, end);
    return name.substr(0, end);
}

// ---- Playing ----

void TutorialBase::Begin() {
    // Without stages nothing would ever lead to Stop, so whoever waits for the end is told at
    // once.
    if (Stages.empty() || IsPlaying()) return RaiseStop();
    targets.clear();
    isWeak = false;
    // Must be set before OnBegin, since Stop does nothing while IsPlaying is false and a listener
    // couldn't call the start off.
    isPlaying = true;
    OnBegin();
    // Whoever heard of it may have stopped it.
    if (!isPlaying) return;
    stageIndex = 0;
    TutorialStage* first = Stage();
    if (!first) return Stop();
    Tell(OnGlobalStageBegin, this, first);
    first->StageBegin();
}

void TutorialBase::TryContinue() {
    TutorialStage* stage = Stage();
    if (!stage || !stage->IsComplete()) return;
    EndStage();
    // Whoever heard of it may have stopped the whole.
    if (Stage() != stage) return;
    // The index may lie past the list: when the last of three stages ends, listeners get 3,
    // Stage() gives null and the run stops.
    Tell(OnGlobalContinueEvent, this, ++stageIndex);
    if (TutorialStage* next = Stage()) {
        next->StageBegin();
    } else {
        Stop();
    }
}

void TutorialBase::StateChange(TutorialStage* newStage) {
    if (!isPlaying) return;
    TutorialStage* stage = Stage();
    EndStage();
    if (Stage() != stage) return;
    SetStage(newStage);
    for (std::size_t i = Stages.size(); i-- > 0;) {
        // A stage that was completed earlier would otherwise be passed over at the next
        // TryContinue after a jump back.
        if (Stages[i]) Stages[i]->ResetComplete();
    }
    if (TutorialStage* next = Stage()) {
        next->StageBegin();
    } else {
        Stop();
    }
}

void TutorialBase::EndStage() {
    TutorialStage* stage = Stage();
    // Whoever is told may stop the whole, which ends the stage once only.
    if (!stage || isEndTold) return;
    // Set only while listeners are told. If one of them calls Stop, the nested EndStage returns at
    // once and the index becomes -1, but the local pointer still leads to the stage, so StageEnd
    // is called once.
    isEndTold = true;
    Tell(OnGlobalStageEnd, this, stage);
    isEndTold = false;
    stage->StageEnd();
}

void TutorialBase::Stop() {
    if (!IsPlaying()) return;
    // Comes before OnStop, so that whoever hears of the stop finds no current stage.
    Leave();
    OnStop();
    ReleaseCamera();
}

// Leaves out OnStop, so neither stop event is raised. EndStage still tells of the end of the
// current stage.
void TutorialBase::Break() {
    if (!IsPlaying()) return;
    SetIsWeak(true);
    Leave();
    ReleaseCamera();
}

void TutorialBase::Leave() {
    FloatingGUI::SetActive();
    EndStage();
    stageIndex = -1;
    // For a weak lesson this puts the run back into the count. That works only while the lesson is
    // in Tutorials::Active, which it leaves later, in OnStop.
    SetIsWeak(false);
    isPlaying = false;
    FloatingGUI::Hide(this);
}

void TutorialBase::ReleaseCamera() {
    GameCamera::Unblock(this);
    GameCamera::Disallow(this);
}

void TutorialBase::Destroy() {
    // Drops the listeners of this object only; the stop in the base class still raises the global
    // event.
    OnStopEvent.Clear();
    Stop();
    ::Destroy(GetObject());
}

void TutorialBase::OnBegin() {
    // Entered before anyone is told, so that listeners find it in the list; RaiseStop likewise
    // takes it out first.
    Active.emplace_back(this);
    Tell(OnGlobalStartEvent, this);
    Tell(OnStartEvent, this);
}

void TutorialBase::OnStop() {
    RaiseStop();
}

void TutorialBase::RaiseStop() {
    std::erase(Active, Ref<TutorialBase>(this));
    Tell(OnGlobalStopEvent, this);
    Tell(OnStopEvent, this);
}

// ---- Its stages ----

void TutorialBase::RefreshLinks() {
    // Empty entries go first, because the loop below uses each stage without a check.
    std::erase_if(Stages, [](const Ref<TutorialStage>& stage) { return !stage; });
    for (std::size_t i = Stages.size(); i-- > 0;) {
        Stages[i]->Owner = this;
        // A stage may control stages of its own; this passes the linking down to them.
        if (auto* nested = dynamic_cast<ITutorialStageController*>(Stages[i].Get())) nested->RefreshLinks();
    }
}

std::vector<ITutorialStage*> TutorialBase::GetStages() const {
    return {Stages.begin(), Stages.end()};
}

int TutorialBase::GetCost() const {
    return std::accumulate(Stages.begin(), Stages.end(), 0, [](int sum, const Ref<TutorialStage>& stage) {
        return stage ? sum + stage->GetCost() : sum;
    });
}
