#pragma once

#include "engine/scene/Component.h"

// Marks objects for the people who make the town's content.
class ShopPackTester : public Component {};
