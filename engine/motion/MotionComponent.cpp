#include "engine/motion/MotionComponent.h"

#include "engine/base/Time.h"
#include "engine/scene/CallList.h"

namespace {

CallList<MotionComponent> lists[4];

}  // namespace

void MotionComponent::BeginSteps() {
    if (place >= 0 || !IsRunning()) return;
    lists[int(phase)].Join(this, place);
    firstFrame = Time::Frame();
}

void MotionComponent::EndSteps() {
    if (place >= 0) lists[int(phase)].Leave(place);
}

void Motion::Step() {
    float seconds = Time::Delta();
    std::int64_t frame = Time::Frame();
    for (CallList<MotionComponent>& list : lists) {
        list.Walk("Motion", [=](MotionComponent& component) {
            component.StepMotion(component.firstFrame == frame ? 0 : seconds);
        });
        list.CloseHoles([](MotionComponent& component) -> int& { return component.place; });
    }
}
