#pragma once

#include "engine/base/Vector2.h"
#include "engine/scene/Component.h"

class Painter;
class SceneObject;

// The root of a tree of widgets, laid over the world. Its units grow with the screen so that the reference
// size always fits; its rectangle covers the whole screen.
class Canvas : public Component {
public:
    Vector2 reference{1280, 720};
    // Higher ones are drawn over lower ones.
    int sortingOrder = 0;

    void Fields(FieldVisitor& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    // Pixels for each unit.
    float Scale() const;

    // Lays out and draws all running canvases.
    static void ArrangeAll();
    static void DrawAll(Painter& painter);
    // The topmost widget that catches pointers at this point, in pixels from the bottom left.
    static SceneObject* WidgetAt(Vector2 position);

private:
    void Arrange();
};

// What holds for everything below its object.
class CanvasGroup : public Component {
public:
    float alpha = 1;
    bool interactable = true;
    bool blocksRaycasts = true;
    void Fields(FieldVisitor& fields) override;

    // Of the object and all above it.
    static bool IsInteractable(const SceneObject* object);
};

// Nothing below its object shows, or can be touched, outside its rectangle.
class Mask : public Component {};
