#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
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
    using EntityList = ITutorialStageController::EntityList;
    using ObjectList = ITutorialStageController::ObjectList;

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

    // Whether OnStopEvent tells of a real end, not of a begin that was refused while the controller plays.
    static bool IsStopped(ITutorialStageController* controller);

protected:
    virtual void Begin() {}
    virtual void StageUpdate() {}
    virtual void End() {}

    // The root, to which pointers belong: they outlive the stage that shows them.
    const Object* PointerOwner() { return dynamic_cast<const Object*>(Root()); }

    // ---- What the owner's stages speak of. Those that are gone are left out; others may go while a list is
    // walked.
    EntityList LivingTargets() const;
    // The first of this class, or none.
    template <class T>
    T* LivingTarget() const {
        for (const Ref<EntityBase>& target : LivingTargets()) {
            if (T* found = dynamic_cast<T*>(target.Get())) return found;
        }
        return nullptr;
    }
    ObjectList LivingUITargets() const;
    // What is seen of the entities.
    ObjectList TargetViews() const;
    // The same, and then the other targets.
    ObjectList AllViews() const;
    // The entity of which the object is the view, or else the object.
    void AddTarget(SceneObject* object);
    // For who changes the targets: the player may touch others now.
    void TargetsChanged();

    // The handler is called once, when the root has stopped: then it undoes what the lesson changed for a
    // while.
    template <void (*Handler)(ITutorialStageController*)>
    void WhenRootStops() {
        Event<ITutorialStageController*>& stop = Root()->OnStopEvent;
        stop.Remove(&HandleStop<Handler>);
        stop.Add(&HandleStop<Handler>);
    }

private:
    template <void (*Handler)(ITutorialStageController*)>
    static void HandleStop(ITutorialStageController* root) {
        if (!IsStopped(root)) return;
        root->OnStopEvent.Remove(&HandleStop<Handler>);
        Handler(root);
    }
    bool FindOwner();
    Routine ContinueAfter(float seconds);

    bool isComplete = false;
    bool isPlaying = false;
};
