#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Items/Enumerations.h"

class iComponent;

namespace EntityConnections {

// The category's own list, shared by everything of the category; empty for a category without settings.
const std::vector<Ref<iComponent>>& CategoryComponentList(EntityCategory category);
const std::vector<Ref<iComponent>>& CategoryComponentList(ItemCategory category);

}  // namespace EntityConnections
