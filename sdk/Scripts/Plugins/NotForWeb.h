#pragma once

#include "engine/scene/Component.h"

// Marks what a build for the web lacks.
class NotForWeb : public Component {};
