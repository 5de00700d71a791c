#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/interface/WidgetFrame.h"
#include "engine/scene/Component.h"

class Painter;
class WidgetTree;

// The root of a tree of widgets, laid over the world. Its units grow with the screen so that the reference
// size always fits; its rectangle covers the whole screen. A canvas within another one shares its units, and
// is drawn in its place or, with a sorting order of its own, before or after all else there.
class Canvas : public Component {
public:
    Canvas();
    ~Canvas() override;

    Vector2 reference{1280, 720};
    // Higher ones are drawn over lower ones.
    int sortingOrder = 0;
    // Stands in the world at its object's place, below all that lies on the screen.
    bool worldSpace = false;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Pixels for each unit.
    float Scale() const;
    // The outermost one above the object, or on it.
    static Canvas* Of(const SceneObject* object);
    static WidgetFrame FrameOf(const SceneObject& object, const Canvas* canvas);

    // Those that aren't within others, in the order of drawing.
    static std::vector<Ref<Canvas>> Roots();
    // The frame calls these.
    static void ArrangeAll();
    static void DrawAll(Painter& painter);

    // Adds the widgets that catch pointers at this point, the topmost first.
    void FindWidgets(Vector2 position, std::vector<SceneObject*>& found);

private:
    struct Place;
    struct Seen;
    struct Late;

    // Looks again at what is in it when that has changed. False for one within another canvas.
    bool Refresh();
    void PlaceSelf();
    std::vector<Place> DrawingOrder() const;
    // In the picture, where y points down.
    WidgetFrame DrawnFrameOf(const SceneObject& object) const;
    // Of each widget in the tree.
    void FindSeen(std::vector<Seen>& seen) const;
    void Draw(Painter& painter, std::vector<Late>& late);

    std::unique_ptr<WidgetTree> tree;
    std::uint32_t seenVersion = 0;
    bool isRoot = false;
    int age = 0;
};
