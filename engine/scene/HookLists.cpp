#include "engine/scene/HookLists.h"

#include "engine/scene/Hooks.h"

HookLists::List HookLists::lists[3];
std::vector<Ref<Component>> HookLists::toStart;

void HookLists::Join(Component* component) {
    const ClassInfo& info = component->GetClass();
    const bool wanted[3] = {info.hooks.update, info.hooks.lateUpdate, info.hooks.physicsStep};
    for (int hook = 0; hook < 3; ++hook) {
        if (!wanted[hook] || component->places[hook] >= 0) continue;
        std::vector<Component*>& list = lists[hook].byOrder[info.wakeOrder];
        component->places[hook] = int(list.size());
        list.push_back(component);
    }
}

void HookLists::Leave(Component* component) {
    for (int hook = 0; hook < 3; ++hook) {
        int& place = component->places[hook];
        if (place < 0) continue;
        lists[hook].byOrder[component->GetClass().wakeOrder][std::size_t(place)] = nullptr;
        lists[hook].hasHoles = true;
        place = -1;
    }
}

void HookLists::Call(Hook hook) {
    static constexpr const char* names[] = {"Update", "LateUpdate", "PhysicsStep"};
    for (auto& [order, list] : lists[hook].byOrder) {
        std::size_t count = list.size();
        std::size_t i = 0;
        // The guard stands around the loop, not inside it, and the walk goes on behind whoever failed.
        while (i < count) {
            const Object* current = nullptr;
            Hooks::Guard(names[hook], current, [&] {
                while (i < count) {
                    Component* component = list[i++];
                    if (!component) continue;
                    current = component;
                    switch (hook) {
                        case Update:
                            component->Update();
                            break;
                        case LateUpdate:
                            component->LateUpdate();
                            break;
                        case PhysicsStep:
                            component->PhysicsStep();
                            break;
                    }
                }
            });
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
        if (!lists[hook].hasHoles) continue;
        lists[hook].hasHoles = false;
        for (auto& [order, list] : lists[hook].byOrder) {
            std::erase(list, nullptr);
            for (std::size_t i = 0; i < list.size(); ++i) list[i]->places[hook] = int(i);
        }
    }
}
