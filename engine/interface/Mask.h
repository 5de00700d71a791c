#pragma once

#include "engine/scene/Component.h"

// Nothing below its object shows, or can be touched, outside its rectangle.
class Mask : public Component {};
