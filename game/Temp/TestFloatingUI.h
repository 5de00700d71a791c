#pragma once

#include "engine/scene/Component.h"

class RectangleNode;
class SceneObject;

// For trying out the camera: keeps a widget over something in the town.
class TestFloatingUI : public Component {
public:
    // In whose units the widget is placed.
    Ref<RectangleNode> canvasRectT;
    Ref<RectangleNode> menu;
    Ref<SceneObject> objectToFollow;

    void Fields(FieldVisitor& fields) override;
    void UpdateLate() override;
};
