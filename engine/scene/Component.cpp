#include "engine/scene/Component.h"

#include "engine/scene/HookLists.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

std::string Component::DisplayName() const {
    return owner ? owner->name : GetClass().name;
}

void Component::SetEnabled(bool value) {
    if (enabled == value) return;
    enabled = value;
    if (owner) owner->TreeChanged();
    if (!awake || !IsAlive()) return;
    if (enabled && owner->activeInScene) {
        Run();
    } else if (!enabled) {
        Rest();
    }
}

void Component::Wake() {
    if (!awake) {
        awake = true;
        Hooks::Guard("OnWake", this, [this] { OnWake(); });
    }
    // Its own wake may have deactivated or destroyed it.
    if (IsAlive() && enabled && owner->activeInScene) Run();
}

void Component::Run() {
    if (running) return;
    running = true;
    Hooks::Guard("OnEnabled", this, [this] { OnEnabled(); });
    if (!running || !IsAlive()) return;
    if (started) {
        HookLists::Join(this);
    } else {
        HookLists::WaitForStart(this);
    }
}

void Component::Rest() {
    if (!running) return;
    running = false;
    HookLists::Leave(this);
    Hooks::Guard("OnDisabled", this, [this] { OnDisabled(); });
}

// What must be over before the references to it read none.
void Component::Leave() {
    Rest();
    StopRoutines(this);
    if (awake) {
        awake = false;
        Hooks::Guard("OnDestroy", this, [this] { OnDestroy(); });
        StopRoutines(this);
    }
}

void Component::Teardown() {
    Leave();
    if (!IsAlive()) return;
    owner->TreeChanged();
    std::erase(owner->components, this);
    Invalidate();
}
