#pragma once

#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueSettings.h"

class ComponentJobQueue : public ComponentBase<ComponentJobQueueSettings, ComponentJobQueueData> {
public:
    std::string NameShort() const override { return "JOB"; }
    std::string NameFull() const override { return "Job Queue"; }

protected:
    UpdateEvent Events() const override { return UpdateEvent::PerSecond; }
};
