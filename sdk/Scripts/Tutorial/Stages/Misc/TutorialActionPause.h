#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Waits until somebody completes it or jumps past it.
class TutorialActionPause : public TutorialAction {};
