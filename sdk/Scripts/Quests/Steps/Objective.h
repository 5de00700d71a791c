#pragma once

#include "engine/base/Fields.h"
#include "sdk/Scripts/Tools/ISerializable.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonObject.h"

// What a step asks for from one level of the player on. Derived records work out their amounts from the town
// and save them.
class Objective : public ISerializable<JsonObject> {
public:
    int Level = 1;

    virtual void Fields(FieldVisitor& fields) { fields("Level", Level); }
    JsonObject Serialize() override { return {{"l", Level}}; }
    void Deserialize(const JsonObject& record) override { Level = JSONHelper::Get(record, "l", 0); }
    // It has been chosen for a step.
    virtual void OnGenerate() {}
};
