#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Bubbles/BubbleDialog.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialActionPause.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialog.h"
#include "sdk/Scripts/Tutorial/Stages/Misc/TutorialStageDialogClose.h"
#include "sdk/Scripts/Tutorial/TutorialBase.h"

TutorialAction* TutorialPrefab::AddDialog(const StringLocale& text, bool hideNextButton,
                                          UITutorialInterface::TutorialPosition position, bool doNotWait,
                                          SceneObject* speaker) {
    if (!text.IsAssigned()) {
        auto* close = AddStage<TutorialStageDialogClose>();
        close->Weak = true;
        return close;
    }
    auto* dialog = AddStage<TutorialStageDialog>();
    dialog->SpeakerObject = speaker;
    dialog->HideNextButton = hideNextButton;
    dialog->Text = text;
    dialog->Position = position;
    dialog->DoNotWait = doNotWait;
    return dialog;
}

TutorialAction* TutorialPrefab::AddPause() {
    return AddStage<TutorialActionPause>();
}

void TutorialPrefab::ShowMessage(const StringLocale& text, UITutorialInterface::TutorialPosition position,
                                 SceneObject* speaker) {
    if (!text.IsAssigned()) return;
    EntityBase* entity = BubbleDialog::GetTarget(Extensions::First(LivingTargets()), speaker);
    if (position == UITutorialInterface::TutorialPosition::OverHead) {
        bool isCovered = GUIManager::AnyWindowsOpened(true, true);
        if (!isCovered && BubbleDialog::Show(entity, Root(), text, false, false, {})) return;
        position = UITutorialInterface::TutorialPosition::TopLeft;
    }
    Object* mob = entity ? static_cast<Object*>(entity) : speaker;
    UITutorialInterface::Show(text, {}, position, false, mob, false);
}

void TutorialPrefab::HideMessage() {
    UITutorialInterface::Hide(true);
    BubbleDialog::Hide(Root());
}

std::string TutorialPrefab::instanceName() {
    auto* root = dynamic_cast<TutorialBase*>(Root());
    return root ? root->InstancePrefix() + "_" + Autoname() : name();
}

int TutorialPrefab::GetCost() const {
    bool hasStages = sourceStages ? !sourceStages->empty() : !Stages.empty();
    return hasStages ? TutorialBranch::GetCost() : 2;
}

TutorialStage* TutorialPrefab::currentStage() const {
    return Extensions::Get(Stages, stageIndex);
}

void TutorialPrefab::SetCurrentStage(TutorialStage* stage) {
    stageIndex = stage ? Extensions::IndexOf(Stages, stage) : -1;
}

// ---- Playing ----

void TutorialPrefab::Begin() {
    sourceStages = Stages;
    stageIndex = -1;
    paused = false;
    OnStartEvent(this);
    OnBegin();
    // What it waits for may have been there already; its owner has moved on then.
    if (IsComplete() || !IsPlaying()) return;
    stageIndex = 0;
    if (Stages.empty() && ContinueOnEmpty()) return TryContinue();
    if (TutorialStage* first = currentStage()) first->StageBegin();
}

void TutorialPrefab::TryContinue() {
    if (!IsPlaying() || stageIndex < 0) return;
    if (!paused && currentStage()) {
        EndStage();
        if (!IsPlaying()) return;
        ++stageIndex;
    }
    for (;; ++stageIndex) {
        if (!paused && stageIndex == int(Stages.size())) {
            StateRes answer;
            do {
                answer = OnStageChangedLast();
            } while (answer == StateRes::Repeat);
            if (!IsPlaying()) return;
            paused = answer == StateRes::Stop;
            if (paused) return;
        }
        paused = false;
        TutorialStage* next = currentStage();
        if (!next) break;
        if (!next->IsComplete()) return next->StageBegin();
    }
    stageIndex = -1;
    Complete();
}

void TutorialPrefab::StateChange(TutorialStage* newStage) {
    if (!IsPlaying()) return;
    EndStage();
    if (!IsPlaying()) return;
    paused = false;
    SetCurrentStage(newStage);
    for (std::size_t i = std::size_t(stageIndex + 1); i < Stages.size(); ++i) {
        if (Stages[i]) Stages[i]->ResetComplete();
    }
    if (TutorialStage* stage = currentStage()) {
        stage->StageBegin();
    } else {
        Complete();
    }
}

void TutorialPrefab::EndStage() {
    TutorialStage* stage = currentStage();
    if (!stage) return;
    stage->StageEnd();
    OnStageChanged(stage);
}

void TutorialPrefab::End() {
    if (TutorialStage* stage = currentStage()) stage->StageEnd();
    ReleaseCamera();
    OnEnd();
    Extensions::Tell(OnStopEvent, this);
    stageIndex = -1;
    RemoveAddedStages();
}

void TutorialPrefab::RemoveAddedStages() {
    if (!sourceStages) return;
    std::vector<Ref<TutorialStage>> played = std::exchange(Stages, std::move(*sourceStages));
    sourceStages.reset();
    for (std::size_t i = played.size(); i-- > 0;) {
        if (!Extensions::Contains(Stages, played[i].Get())) DestroyNow(played[i]);
    }
}
