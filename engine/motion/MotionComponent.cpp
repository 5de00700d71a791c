#include "engine/motion/MotionComponent.h"

#include <vector>

#include "engine/base/Time.h"
#include "engine/scene/Hooks.h"

namespace {

// What joins while a list is walked waits for the next frame, what leaves makes a hole.
struct StepList {
    std::vector<MotionComponent*> components;
    bool hasHoles = false;
};

StepList lists[4];

}  // namespace

void MotionComponent::BeginSteps() {
    if (place >= 0 || !IsRunning()) return;
    std::vector<MotionComponent*>& components = lists[int(phase)].components;
    place = int(components.size());
    components.push_back(this);
    firstFrame = Time::Frame();
}

void MotionComponent::EndSteps() {
    if (place < 0) return;
    StepList& list = lists[int(phase)];
    list.components[std::size_t(place)] = nullptr;
    list.hasHoles = true;
    place = -1;
}

void Motion::Step() {
    float seconds = Time::Delta();
    std::int64_t frame = Time::Frame();
    for (StepList& list : lists) {
        std::size_t count = list.components.size();
        std::size_t i = 0;
        // The guard stands around the loop, and the walk goes on behind whoever failed.
        while (i < count) {
            const Object* current = nullptr;
            Hooks::Guard("Motion", current, [&] {
                while (i < count) {
                    MotionComponent* component = list.components[i++];
                    if (!component) continue;
                    current = component;
                    component->StepMotion(component->firstFrame == frame ? 0 : seconds);
                }
            });
        }
        if (!list.hasHoles) continue;
        list.hasHoles = false;
        std::erase(list.components, nullptr);
        for (i = 0; i < list.components.size(); ++i) list.components[i]->place = int(i);
    }
}
