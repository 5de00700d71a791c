#include "engine/scene/Frame.h"

#include <algorithm>

#include "engine/base/Time.h"
#include "engine/device/Audio.h"
#include "engine/device/WebRequest.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Pointer.h"
#include "engine/motion/Motion.h"
#include "engine/scene/HookLists.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLoading.h"
#include "engine/view/View.h"

namespace {

double physicsTime = 0;

void StepPhysics() {
    // After a long halt the world does not catch up on every step it missed.
    physicsTime = std::max(physicsTime, Time::Now() - 0.1 - Frame::physicsStep);
    while (physicsTime + Frame::physicsStep <= Time::Now()) {
        physicsTime += Frame::physicsStep;
        HookLists::Call(HookLists::PhysicsStep);
        RoutineControl::RunPhysicsStep();
    }
}

template <class Call>
void TellAll(const char* hook, Call call) {
    for (Component* component : Scenes::FindComponents<Component>()) {
        Ref<Component> receiver = component;
        if (receiver && receiver->IsRunning()) Hooks::Guard(hook, component, [&] { call(*component); });
    }
}

}  // namespace

void Frame::Step(float seconds) {
    Time::Advance(seconds);
    // First, so that whoever begins to wait while a scene wakes goes on in the next frame.
    RoutineControl::BeginFrame();
    Pointer::Step();
    WebRequest::Step();
    Scenes::StepLoading();
    StepPhysics();
    HookLists::StartWaiting();
    HookLists::Call(HookLists::Update);
    RoutineControl::RunDue();
    Motion::Step();
    Audio::Step(Time::UnscaledDelta());
    HookLists::Call(HookLists::UpdateLate);
    Canvas::ArrangeAll();
    View::DrawFrame();
    RoutineControl::RunEndOfFrame();
    FreeDestroyedObjects();
    HookLists::CloseHoles();
}

void Frame::Run(double seconds) {
    for (int frame = int(seconds * 60 + 0.5); frame > 0; --frame) Step(1 / 60.0f);
}

void Frame::SendPause(bool paused) {
    Audio::SetPaused(paused);
    TellAll("OnPause", [paused](Component& component) { component.OnPause(paused); });
}
void Frame::SendFocus(bool focused) {
    TellAll("OnFocus", [focused](Component& component) { component.OnFocus(focused); });
}
void Frame::SendQuit() {
    TellAll("OnQuit", [](Component& component) { component.OnQuit(); });
}
