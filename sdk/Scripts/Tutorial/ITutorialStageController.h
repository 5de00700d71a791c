#pragma once

#include "engine/base/Event.h"

// Plays the stages of a lesson or quest.
class ITutorialStageController {
public:
    virtual ~ITutorialStageController() = default;

    Event<ITutorialStageController*> OnStopEvent;
};
