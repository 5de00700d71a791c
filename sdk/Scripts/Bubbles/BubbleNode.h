#pragma once

#include "engine/scene/Component.h"

// Marks the place above an object where its bubbles are, and carries their routines.
class BubbleNode : public Component {};
