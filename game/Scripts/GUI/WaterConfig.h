#pragma once

#include "engine/scene/Component.h"

// Switches parts of the scene off and on for trials.
class WaterConfig : public Component {
public:
    void Fields(FieldVisitor& fields) override;
    void Start() override;
    void CheckWater();
    void CheckRivers();
    void CheckStone();
    void CheckLight();

private:
    Ref<SceneObject> waterObj, riversObj, stoneObj, lightObj;
};
