#pragma once

#include <map>
#include <vector>

#include "engine/scene/CallList.h"
#include "engine/scene/Component.h"

// Who gets a call in each frame: only components whose class overrides the hook, lower wake orders first,
// then in the order in which they started.
class HookLists {
public:
    enum Hook { Update, UpdateLate, PhysicsStep };

    static void Join(Component* component);
    static void Leave(Component* component);
    static void Call(Hook hook);

    // Start is called once, before the frame's updates, in the order in which components were enabled.
    static void WaitForStart(Component* component);
    static void StartWaiting();

    static void CloseHoles();

private:
    // By wake order.
    static std::map<int, CallList<Component>> lists[3];
    static std::vector<Ref<Component>> toStart;
};
