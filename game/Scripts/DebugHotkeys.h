#pragma once

#include "engine/scene/Component.h"

// Stands in scenes, does nothing.
class DebugHotkeys : public Component {};
