#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tutorial/ITutorialStage.h"
#include "sdk/Scripts/Tutorial/ITutorialStageController.h"

class TutorialStageView;

// One step of a lesson or quest: it does something, or waits for something. Override Begin to start it and
// End to undo what Begin set up; say Complete when it is done, from Begin itself or later. Only the
// controller calls the two.
//
// Its class is registered with the text "Name", a group and a title as in "Windows/Dialog".
class TutorialStage : public Component, public ITutorialStage {
public:
    // For every stage of every controller.
    inline static Static<Event<TutorialStage*>> OnStageBegin;

    // Set by the controller that plays it.
    Ref<ITutorialStageController> Owner;
    Ref<TutorialStageView> View;
    std::string customName;

    void Fields(FieldVisitor& fields) override;
    std::string DisplayName() const override { return name(); }

    std::string name() const { return customName.empty() ? Autoname() : customName; }
    void SetName(const std::string& value) { customName = value; }
    // The title of its class.
    virtual std::string Autoname() const;

    bool IsComplete() const override { return isComplete; }
    bool IsPlaying() const { return isPlaying; }
    // Owns the pointers and texts that the stage shows. None without an owner.
    virtual ITutorialStageController* Root() { return Owner ? Owner->Root() : nullptr; }
    virtual void ResetComplete() { isComplete = false; }

    // For its controller.
    void StageBegin();
    void StageEnd();
    // The stage is done. If it is the current one, its controller goes on at once.
    void Complete();
    // It counts as complete at once, but the controller goes on after so many seconds.
    void CompleteDelayed(float seconds);
    // StageUpdate is called in each frame until the stage ends.
    void EnableUpdate();

protected:
    virtual void Begin() {}
    virtual void StageUpdate() {}
    virtual void End() {}

    // Whether the event tells of a real end, not of a begin that was refused while the controller plays.
    static bool IsStopped(ITutorialStageController* controller);

private:
    bool FindOwner();
    Routine ContinueAfter(float seconds);

    bool isComplete = false;
    bool isPlaying = false;
};

// Where a stage stands among others when it is authored as an object of its own.
class TutorialStageView : public Component {
public:
    bool IsDestroyed = false;
    Ref<TutorialStage> Target;
    Ref<SceneObject> Transform;
    int SiblingIndex = 0;

    void Fields(FieldVisitor& fields) override;
};
