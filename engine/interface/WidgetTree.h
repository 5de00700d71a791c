#pragma once

#include <vector>

#include "engine/base/Rect.h"

class Canvas;
class WidgetGroup;
class FitToContent;
class Graphic;
class LayoutElement;
class LayoutGroup;
class Mask;
class RectangleNode;
class SceneObject;

// An object of the interface with those of its components that matter for layout and drawing; none where it
// has no such component, or a disabled one.
struct Widget {
    SceneObject* object = nullptr;
    RectangleNode* rectangle = nullptr;
    const Canvas* canvas = nullptr;
    const WidgetGroup* group = nullptr;
    const Mask* mask = nullptr;
    const LayoutGroup* layout = nullptr;
    const LayoutElement* element = nullptr;
    const FitToContent* fitter = nullptr;
    // Places in the tree: that of the object above, and the first that isn't below this one.
    int parent = -1;
    int end = 0;
    int firstGraphic = 0;
    int endOfGraphics = 0;
    // By the group above, in this layout.
    bool isPlaced = false;
};

// An object and all that is active below it, in the order of drawing: parents first, then their children in
// order. Good until SceneObject::TreeVersion changes.
class WidgetTree {
public:
    void Collect(SceneObject* root);
    // Places everything from the first widget downwards.
    void Arrange();

    // As placed last.
    Vector2 Size(int widget) const;
    // For groups. How large a widget wants to be; a width above 0 is settled already.
    Vector2 Wish(int widget, float width) const;
    // How large its text, picture or children want to be.
    Vector2 Content(int widget, float width) const;
    // The children that a group places.
    std::vector<int> InGroup(int widget) const;
    // In this part of its parent, seen from the lower left corner.
    void Place(int widget, const Rect& area);

    std::vector<Widget> widgets;
    std::vector<Graphic*> graphics;

private:
    void Add(SceneObject* object, int parent);
    void PlaceByAnchors(Widget& widget, int index);
};
