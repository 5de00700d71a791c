#pragma once

#include "engine/scene/Component.h"

// Does nothing. Known, so that scenes may name it.
class DebugHotkeys : public Component {};
