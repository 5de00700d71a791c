#include "game/Scripts/GUI/WaterConfig.h"

#include "engine/base/Fields.h"
#include "engine/scene/Scene.h"

namespace {
void Switch(SceneObject* object) {
    if (object) object->SetActive(!object->IsActive());
}
}  // namespace

void WaterConfig::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields.Method("CheckWater", this, &WaterConfig::CheckWater)
        .Method("CheckRivers", this, &WaterConfig::CheckRivers);
    fields.Method("CheckStone", this, &WaterConfig::CheckStone)
        .Method("CheckLight", this, &WaterConfig::CheckLight);
}

void WaterConfig::Start() {
    waterObj = Scenes::FindAnywhere("Water");
    riversObj = Scenes::FindAnywhere("Rivers");
    stoneObj = Scenes::FindAnywhere("map_newRock4_1_kuskami3_2_export");
    lightObj = Scenes::FindAnywhere("Directional light");
}

void WaterConfig::CheckWater() {
    Switch(waterObj);
}

void WaterConfig::CheckRivers() {
    Switch(riversObj);
}

void WaterConfig::CheckStone() {
    Switch(stoneObj);
}

void WaterConfig::CheckLight() {
    Switch(lightObj);
}
