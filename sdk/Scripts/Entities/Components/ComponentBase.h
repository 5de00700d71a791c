#pragma once

#include "sdk/Scripts/Entities/Components/ComponentDescriptor.h"

// The base of every component descriptor, over the classes of its settings and data.
template <class TSettings, class TData>
class ComponentBase : public ComponentDescriptor {
public:
    const ClassInfo& SettingsClass() const override { return ClassInfo::Of<TSettings>(); }
    iComponentData* MakeData(EntityBase* entity) override {
        auto* data = Create<TData>();
        data->Init(entity, this);
        return data;
    }
};
