#pragma once

#include "sdk/Scripts/Entities/Components/ComponentBase.h"
#include "sdk/Scripts/Entities/Components/ComponentDataBase.h"
#include "sdk/Scripts/Entities/Components/ComponentSettingsBase.h"

class ComponentEntityId;

// Hands out running numbers to entities, apart from their identities.
class ComponentEntityIdSettings : public ComponentSettingsBase {
public:
    std::int16_t START_ID = 10;
    // The highest number that was handed out or read.
    int maxId = 0;

    void Fields(FieldVisitor& fields) override;
    int GetNextId();
};

class ComponentEntityIdData : public ComponentDataBase<ComponentEntityId, ComponentEntityIdSettings> {
public:
    int Id() const { return m_id; }
    void SetId(int value);

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& data) override;

private:
    int m_id = 0;
};

class ComponentEntityId : public ComponentBase<ComponentEntityIdSettings, ComponentEntityIdData> {
public:
    std::string NameShort() const override { return "ID"; }
    std::string NameFull() const override { return "ID"; }
};
