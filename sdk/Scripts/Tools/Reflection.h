#pragma once

#include <string_view>

#include "sdk/Scripts/Tools/LooseValue.h"

class Object;

namespace Extensions {

// The authored field of this name; throws when the class has none. Lists and records read as null.
LooseValue GetFieldValue(const Object& provider, std::string_view fieldName);

}  // namespace Extensions
