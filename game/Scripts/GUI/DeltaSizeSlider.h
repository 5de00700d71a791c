#pragma once

#include "engine/scene/Component.h"

// Stands in scenes, does nothing.
class DeltaSizeSlider : public Component {};
