#pragma once

#include <exception>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Hooks {

void LogFailure(std::string_view hook, const Object* object, const char* reason);

// A failing hook is logged with its object's name, and the frame goes on with the next one. The object is
// looked up only then, so that one guard can stand around the hooks of many.
template <class Call>
void Guard(std::string_view hook, const Object* const& object, Call&& call) {
    try {
        call();
    } catch (const std::exception& error) {
        LogFailure(hook, object, error.what());
    } catch (...) {
        LogFailure(hook, object, "unknown failure");
    }
}

// Each running component of the object that is such a handler hears of it.
template <class Handler, class... Args>
void Tell(SceneObject* object, std::string_view hook, void (Handler::*method)(Args...),
          std::type_identity_t<Args>... args) {
    if (!object) return;
    std::vector<Ref<Component>> receivers = object->Components();
    for (const Ref<Component>& component : receivers) {
        auto* handler = dynamic_cast<Handler*>(component.Get());
        if (handler && component->IsRunning()) {
            Guard(hook, component.Get(), [&] { (handler->*method)(args...); });
        }
    }
}

}  // namespace Hooks
