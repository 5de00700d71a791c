#pragma once

#include <functional>
#include <vector>

#include "engine/base/Event.h"

class EntityBase;
class ITutorialStage;
class SceneObject;
class TutorialStage;

// Plays the stages of a lesson or quest in their order. Stages may be controllers themselves.
class ITutorialStageController {
public:
    using EntityList = std::vector<Ref<EntityBase>>;
    using ObjectList = std::vector<Ref<SceneObject>>;
    using ConditionList = std::vector<std::function<bool()>>;

    // A controller that refuses to begin raises OnStopEvent as well, so that who waits for it goes on.
    Event<ITutorialStageController*> OnStartEvent;
    Event<ITutorialStageController*> OnStopEvent;

    virtual ~ITutorialStageController() = default;

    // Makes this controller the owner of its stages, and drops those that are gone.
    virtual void RefreshLinks() = 0;
    virtual std::vector<ITutorialStage*> GetStages() const = 0;
    // A weak tutorial doesn't forbid saving and counts as not played yet.
    virtual bool IsWeak() const = 0;
    virtual void SetIsWeak(bool value) = 0;
    // The outermost controller.
    virtual ITutorialStageController* Root() = 0;
    // What the stages speak of: selected by some, pointed at and waited for by others. Entries may be gone.
    virtual EntityList& Targets() = 0;
    virtual ObjectList& UITargets() = 0;
    virtual ConditionList& Conditions() = 0;
    virtual TutorialStage* currentStage() const = 0;
    // Jumps to one of the stages.
    virtual void StateChange(TutorialStage* newStage) = 0;
    // Goes on if the current stage is complete.
    virtual void TryContinue() = 0;
    virtual SceneObject* GetNode() const = 0;
    virtual int GetCost() const = 0;
};
