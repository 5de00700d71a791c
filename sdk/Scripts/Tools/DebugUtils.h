#pragma once

#include <fmt/format.h>

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

// What helps to see into lists and objects while looking for a fault.
namespace DebugUtils {

// The children of a scene object; no other object has elements.
inline std::vector<Ref<SceneObject>> toList(const Object* object) {
    auto* parent = dynamic_cast<const SceneObject*>(object);
    if (!parent) return {};
    return {parent->Children().begin(), parent->Children().end()};
}

// "1,2,3", without the commas of empty elements at either end.
template <class List>
std::string DumpObj(const List& list) {
    std::string text = fmt::format("{}", fmt::join(list, ","));
    text.erase(0, text.find_first_not_of(','));
    return text.erase(text.find_last_not_of(',') + 1);
}

}  // namespace DebugUtils
