#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/Game/IClickable.h"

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

// A tap on its object, or the key Z, brings that widget into view.
class CameraFocusTest : public Component, public IClickable {
public:
    Ref<TestFloatingUI> ui;

    void Fields(FieldVisitor& fields) override;
    void Update() override;
    void OnTap() override;
};
