#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Brings in another scene beside those that are there, a little after its own.
class SceneAddLoader : public Component {
public:
    std::string SceneName = "main_additive";
    float WaitTime = 1;

    void Fields(FieldVisitor& fields) override;
    void Start() override { StartRoutine(this, Load()); }

private:
    Routine Load();
};
