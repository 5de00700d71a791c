#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/Plugins/AdService.h"

// Wakes the mediation service.
class InitMediation : public Component {
public:
    void OnWake() override {
        if (AdService* service = AdService::Get()) service->Initialise();
    }
};
