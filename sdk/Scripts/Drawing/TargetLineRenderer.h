#pragma once

#include "engine/scene/Component.h"

class LineRenderer;

// Draws a line to a target.
class TargetLineRenderer : public Component {
public:
    Ref<SceneObject> Target;
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Update() override;

private:
    Ref<LineRenderer> rnd;
};
