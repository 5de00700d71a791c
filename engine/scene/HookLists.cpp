#include "engine/scene/HookLists.h"

std::map<int, CallList<Component>> HookLists::lists[3];
std::vector<Ref<Component>> HookLists::toStart;

void HookLists::Join(Component* component) {
    const ClassInfo& info = component->GetClass();
    const bool wanted[3] = {info.hooks.update, info.hooks.updateLate, info.hooks.physicsStep};
    for (int hook = 0; hook < 3; ++hook) {
        int& place = component->places[hook];
        if (wanted[hook] && place < 0) lists[hook][info.wakeOrder].Join(component, place);
    }
}

void HookLists::Leave(Component* component) {
    for (int hook = 0; hook < 3; ++hook) {
        int& place = component->places[hook];
        if (place >= 0) lists[hook][component->GetClass().wakeOrder].Leave(place);
    }
}

void HookLists::Call(Hook hook) {
    for (auto& [order, list] : lists[hook]) {
        switch (hook) {
            case Update:
                list.Walk("Update", [](Component& component) { component.Update(); });
                break;
            case UpdateLate:
                list.Walk("UpdateLate", [](Component& component) { component.UpdateLate(); });
                break;
            case PhysicsStep:
                list.Walk("PhysicsStep", [](Component& component) { component.PhysicsStep(); });
                break;
        }
    }
}

void HookLists::WaitForStart(Component* component) {
    toStart.emplace_back(component);
}

void HookLists::StartWaiting() {
    for (std::size_t i = 0; i < toStart.size(); ++i) {
        Component* component = toStart[i];
        if (!component || !component->running || component->started) continue;
        component->started = true;
        Hooks::Guard("Start", component, [component] { component->Start(); });
        if (component->running) Join(component);
    }
    toStart.clear();
}

void HookLists::CloseHoles() {
    for (int hook = 0; hook < 3; ++hook) {
        for (auto& [order, list] : lists[hook]) {
            list.CloseHoles([hook](Component& component) -> int& { return component.places[hook]; });
        }
    }
}
