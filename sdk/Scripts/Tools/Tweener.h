#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Moves a value towards one of two ends, one step a frame, and can be turned round at any moment.
class Tweener : public Component {
public:
    // No run is in progress.
    bool done = true;
    // True is forward, towards the end.
    bool direction = false;
    // Gets the direction of the run that reached its end.
    std::function<void(bool)> onFinished;

    void OnWake() override;

    virtual void ResetToBeginning();
    virtual void SetToFinished();
    // A run in progress goes on from where it is. Without one, a run starts when the object is active in the
    // scene.
    virtual void PlayForward();
    virtual void PlayReverse();
    virtual void Stop();

protected:
    virtual Routine TweenRoutine();
    // One step; true when the target is reached.
    virtual bool TweenForward() = 0;
    virtual bool TweenReverse() = 0;
    virtual void ApplyValue() = 0;

private:
    void Play(bool forward);

    RoutineHandle run;
};
