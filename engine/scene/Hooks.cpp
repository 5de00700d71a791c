#include "engine/scene/Hooks.h"

#include <string>

#include "engine/base/ClassInfo.h"
#include "engine/base/LogWatch.h"
#include "engine/base/Object.h"

void Hooks::LogFailure(std::string_view hook, const Object* object, const char* reason) {
    std::string line(hook);
    if (object) line += " of " + object->GetClass().name + " on " + object->DisplayName();
    Log::Exception(line + " failed: " + reason);
}
