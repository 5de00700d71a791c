#include "sdk/Scripts/Entities/Components/ComponentEntityId.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Tools/JSONHelper.h"

void ComponentEntityIdSettings::Fields(FieldVisitor& fields) {
    ComponentSettingsBase::Fields(fields);
    fields("START_ID", START_ID);
}

int ComponentEntityIdSettings::GetNextId() {
    maxId = maxId < START_ID ? START_ID : maxId + 1;
    return maxId;
}

void ComponentEntityIdData::SetId(int value) {
    m_id = value;
    Settings()->maxId = std::max(Settings()->maxId, value);
}

JsonObject ComponentEntityIdData::Serialize() {
    return {{"id", m_id}};
}

void ComponentEntityIdData::Deserialize(const JsonObject& data) {
    if (data.ContainsKey("id")) SetId(JSONHelper::Get(data, "id", 0));
}
