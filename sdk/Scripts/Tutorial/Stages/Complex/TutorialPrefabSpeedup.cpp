#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefabSpeedup.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "game/Scripts/GUI/Windows/Production/UISpeedUpButton.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Game/GameCamera.h"

using TutorialPosition = UITutorialInterface::TutorialPosition;

void TutorialPrefabSpeedup::Fields(FieldVisitor& fields) {
    TutorialPrefab::Fields(fields);
    fields("TextNoJobs", TextNoJobs)("TextTap", TextTap)("TextSpeedup", TextSpeedup);
    fields("UnblockOpenPart", UnblockOpenPart)("OpenTents", OpenTents)("InstantComplete", InstantComplete);
    fields("FreeSpeedup", FreeSpeedup)("SpeakerObject", SpeakerObject);
}

void TutorialPrefabSpeedup::OnBegin() {
    job = FindJob();
    if (!job) {
        Log::Error("No targets or targets does not have Job component");
        return Complete();
    }
    if (FreeSpeedup) GamePricing::TimePriceCalculate.Add(this, [](int& price) { price = 0; });
    job->OnProduceFinish.Add(this, &TutorialPrefabSpeedup::OnFinish);
    job->Entity()->OnThisEntityDestroy.Add(this, &TutorialPrefabSpeedup::OnComplete);
    UISpeedUpButton::OnShow = [self = Ref(this)] {
        if (self) self->OnButtonShown();
    };
    UISpeedUpButton::OnHide = [self = Ref(this)] {
        if (self) self->OnButtonHidden();
    };
    AddPause();
    bool isButtonShown = UISpeedUpButton::GotTarget(std::vector<iComponentData*>{job.Get()});
    SetStage(isButtonShown ? StageType::DoSpeedup : job->GotJob() ? StageType::Select : StageType::OpenUp);
    if (InstantComplete && job) job->DoCurrentJob();
}

// Of the last target that works.
ComponentJobQueueData* TutorialPrefabSpeedup::FindJob() const {
    EntityList targets = LivingTargets();
    for (std::size_t i = targets.size(); i-- > 0;) {
        auto queue = targets[i]->GetData<ComponentJobQueueData>();
        if (queue && queue->GotJob()) return queue;
    }
    return targets.empty() ? nullptr : targets.front()->GetData<ComponentJobQueueData>().Get();
}

void TutorialPrefabSpeedup::OnEnd() {
    GamePricing::TimePriceCalculate.Remove(this);
    HideMessage();
    UISpeedUpButton::OnShow = nullptr;
    UISpeedUpButton::OnHide = nullptr;
    FloatingGUI::Hide(PointerOwner());
    if (!job) return;
    job->OnProduceFinish.Remove(this, &TutorialPrefabSpeedup::OnFinish);
    job->Entity()->OnThisEntityDestroy.Remove(this, &TutorialPrefabSpeedup::OnComplete);
    job = nullptr;
}

// ---- What it hears ----

void TutorialPrefabSpeedup::OnComplete(bool isClearing) {
    if (!isClearing) Complete();
}

void TutorialPrefabSpeedup::OnButtonShown() {
    if (job && UISpeedUpButton::GotTarget(std::vector<iComponentData*>{job.Get()}))
        SetStage(StageType::DoSpeedup);
}

void TutorialPrefabSpeedup::OnButtonHidden() {
    // It also hides when the whole town goes.
    if (job) SetStage(job->GotJob() ? StageType::Select : StageType::OpenUp);
}

void TutorialPrefabSpeedup::SetStage(StageType value) {
    stage = value;
    UpdateStage();
}

// ---- What it shows ----

void TutorialPrefabSpeedup::UpdateStage() {
    if (IsComplete() || !IsPlaying()) return;
    if (!job) return Complete();
    HideMessage();
    EntityBase* entity = job->Entity();
    if (stage == StageType::DoSpeedup) {
        SceneObject* button = UISpeedUpButton::Current()->GetObject();
        Owner->UITargets() = {button};
        GameCamera::Allow(this, GameCamera::Restrictions::None, {}, {button});
        FloatingGUI::ArrowShow(PointerOwner(), button, Vector3::Up());
        return ShowMessage(TextSpeedup, TutorialPosition::TopRight, SpeakerObject);
    }
    bool isSelecting = stage == StageType::Select;
    if (!isSelecting && !(OpenTents && dynamic_cast<EntityBuilder*>(entity))) return Complete();
    bool isFree = isSelecting && UnblockOpenPart;
    GameCamera::Allow(this, isFree ? GameCamera::Restrictions::Everything : GameCamera::Restrictions::None,
                      {entity});
    FloatingGUI::ArrowShow(PointerOwner(), entity, Vector3::Up());
    ShowMessage(isSelecting ? TextTap : TextNoJobs, TutorialPosition::OverHead, SpeakerObject);
    GameCamera::instance()->Show(entity->ViewObjectWorldPosition());
    GameCamera::instance()->Zoom(GameCamera::ZoomLevel::Normal);
}
