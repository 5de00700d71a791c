#pragma once

#include "engine/base/ClassInfo.h"
#include "engine/base/Ref.h"

class SceneObject;
struct RoutineState;

// A piece of behaviour on a scene object. Override the hooks you need; only those are called.
// Fields named in Fields() are authored and copied with templates, all others start at their defaults.
class Component : public Object {
public:
    // Once, on the first activation in a scene, before any other hook.
    virtual void OnWake() {}
    virtual void OnEnabled() {}
    // Once, before the first Update.
    virtual void Start() {}
    virtual void Update() {}
    virtual void UpdateLate() {}
    // Every 0.02 s of game time, before the frame's Update.
    virtual void PhysicsStep() {}
    virtual void OnDisabled() {}
    // Only for components that were awake.
    virtual void OnDestroy() {}
    virtual void OnPause(bool) {}
    virtual void OnFocus(bool) {}
    virtual void OnQuit() {}

    std::string DisplayName() const override;

    // Lives at least as long as this component.
    SceneObject* GetObject() const { return owner; }
    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool value);
    // Enabled on an object that is active in the scene.
    bool IsRunning() const { return running; }

    template <class T>
    Ref<T> GetComponent() const;  // stands in SceneObject.h

protected:
    void Teardown() override;

private:
    friend class SceneObject;
    friend class HookLists;
    friend class RoutineControl;
    friend void StopRoutines(Component*);

    void Wake();
    void Run();
    void Rest();
    void Leave();

    SceneObject* owner = nullptr;
    RoutineState* routines = nullptr;
    // Places in the lists of updates, late updates and physics steps; -1 is none.
    int places[3] = {-1, -1, -1};
    bool enabled = true;
    bool awake = false;
    bool running = false;
    bool started = false;
};
