#pragma once

#include <string>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Tutorial/ITutorialStageController.h"

// The outermost controller of a sequence of stages: a stage of a quest, or a lesson.
class TutorialBase : public Component, public ITutorialStageController {
public:
    inline static Static<Event<TutorialBase*>> OnGlobalStartEvent;
    inline static Static<Event<TutorialBase*>> OnGlobalStopEvent;
    // With the index of the stage that follows.
    inline static Static<Event<TutorialBase*, int>> OnGlobalContinueEvent;
    // The first stage only.
    inline static Static<Event<TutorialBase*, TutorialStage*>> OnGlobalStageBegin;
    inline static Static<Event<TutorialBase*, TutorialStage*>> OnGlobalStageEnd;
    // Those that began and haven't stopped. Lessons are in Tutorials::Active instead.
    inline static Static<std::vector<Ref<TutorialBase>>> Active;

    std::vector<Ref<TutorialStage>> Stages;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;

    void Begin();
    void Stop();
    // Without telling anybody.
    void Break();
    // Stops without telling who waits for it, and leaves with its object.
    void Destroy();
    virtual bool IsPlaying() const { return isPlaying; }
    TutorialStage* Stage() const;
    void SetStage(TutorialStage* stage);
    // What the names of its groups begin with in statistics.
    virtual std::string InstancePrefix() const;

    void RefreshLinks() override;
    std::vector<ITutorialStage*> GetStages() const override;
    bool IsWeak() const override { return isWeak; }
    void SetIsWeak(bool value) override { isWeak = value; }
    ITutorialStageController* Root() override { return this; }
    EntityList& Targets() override { return targets; }
    ObjectList& UITargets() override { return uiTargets; }
    ConditionList& Conditions() override { return conditions; }
    TutorialStage* currentStage() const override { return Stage(); }
    void StateChange(TutorialStage* newStage) override;
    void TryContinue() override;
    SceneObject* GetNode() const override { return GetObject(); }
    int GetCost() const override;

protected:
    // Tell of the start and the stop.
    virtual void OnBegin();
    virtual void OnStop();

private:
    void EndStage();
    void Leave();
    void ReleaseCamera();
    void RaiseStop();

    bool isWeak = false;
    bool isPlaying = false;
    bool isEndTold = false;
    int stageIndex = -1;
    ConditionList conditions;
    EntityList targets;
    ObjectList uiTargets;
};
