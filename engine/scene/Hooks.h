#pragma once

#include <exception>
#include <string_view>

class Object;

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

}  // namespace Hooks
