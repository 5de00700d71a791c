#pragma once

#include "engine/scene/Component.h"

// Stands in scenes, does nothing.
class StorageButton : public Component {};
