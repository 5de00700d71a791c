#include "engine/interface/Canvas.h"

#include <algorithm>
#include <compare>

#include "engine/base/Fields.h"
#include "engine/base/Rect.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/interface/WidgetTree.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/Painter.h"
#include "engine/view/View.h"

namespace {

std::vector<Ref<Canvas>> canvases;

}  // namespace

// A widget's turn. Canvases with an order of their own are drawn in one go, and so is all that isn't in one.
struct Canvas::Place {
    int order;
    // The canvas's place in the tree.
    int canvas;
    int widget = 0;

    auto operator<=>(const Place&) const = default;
};

// What groups and masks leave of a widget.
struct Canvas::Seen {
    float alpha;
    Rect clip;
    bool isClipped;
};

// What is drawn over everything else.
struct Canvas::Late {
    Graphic* graphic;
    WidgetBrush brush;
};

Canvas::Canvas() : tree(std::make_unique<WidgetTree>()) {}
Canvas::~Canvas() = default;

void Canvas::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("reference", reference)("sortingOrder", sortingOrder)("worldSpace", worldSpace);
}

void Canvas::OnEnabled() {
    static int count = 0;
    if (age == 0) age = ++count;
    canvases.emplace_back(this);
    // So that widgets know their sizes when they wake.
    if (Of(GetObject()) == this) PlaceSelf();
}

void Canvas::OnDisabled() {
    std::erase(canvases, this);
}

float Canvas::Scale() const {
    Vector2 screen = View::Size();
    return std::min(screen.x / reference.x, screen.y / reference.y);
}

Canvas* Canvas::Of(const SceneObject* object) {
    Canvas* outermost = nullptr;
    while (object) {
        auto found = object->GetComponentInParent<Canvas>();
        if (!found) break;
        outermost = found;
        object = found->GetObject()->GetParent();
    }
    return outermost;
}

WidgetFrame Canvas::FrameOf(const SceneObject& object, const Canvas* canvas) {
    const Matrix4x4& place = object.LocalToWorld();
    if (!canvas || !canvas->worldSpace) {
        return {
            {place.m[0][3], place.m[1][3]}, {place.m[0][0], place.m[1][0]}, {place.m[0][1], place.m[1][1]}};
    }
    const Camera* camera = Camera::Main();
    if (!camera) return {{}, {}, {}};
    CameraMath math = camera->Math();
    Vector3 middle = math.WorldToScreen(place.Position());
    if (middle.z <= 0) return {{}, {}, {}};
    // Widgets are small and far away, so they look flat. A long way to measure keeps the numbers exact.
    auto step = [&](Vector3 direction) {
        Vector3 there = math.WorldToScreen(place.TransformPoint(direction * 100));
        return Vector2(there.x - middle.x, there.y - middle.y) / 100;
    };
    return {{middle.x, middle.y}, step({1, 0, 0}), step({0, 1, 0})};
}

bool Canvas::Refresh() {
    SceneObject* object = GetObject();
    if (seenVersion == object->TreeVersion()) return isRoot;
    isRoot = Of(object) == this;
    tree->Collect(object);
    // Collecting gives rectangles to objects that have none.
    seenVersion = object->TreeVersion();
    return isRoot;
}

std::vector<Ref<Canvas>> Canvas::Roots() {
    std::vector<Ref<Canvas>> roots;
    // Collecting may wake components, and those may bring more canvases.
    for (std::size_t i = 0; i < canvases.size(); ++i) {
        Ref<Canvas> canvas = canvases[i];
        if (canvas && canvas->Refresh()) roots.push_back(canvas);
    }
    std::sort(roots.begin(), roots.end(), [](const Ref<Canvas>& a, const Ref<Canvas>& b) {
        if (a->worldSpace != b->worldSpace) return a->worldSpace;
        return a->sortingOrder != b->sortingOrder ? a->sortingOrder < b->sortingOrder : a->age < b->age;
    });
    return roots;
}

void Canvas::PlaceSelf() {
    SceneObject* object = GetObject();
    RectangleNode* own = RectangleNode::Of(object);
    if (worldSpace) return;
    float scale = Scale();
    own->pivot = {0.5f, 0.5f};
    own->size = View::Size() / scale;
    own->isDriven = true;
    if (!(object->LocalScale() == Vector3(scale, scale, 1))) object->SetLocalScale({scale, scale, 1});
    Vector3 middle(View::Size() / 2);
    if (!(object->Position() == middle)) object->SetPosition(middle);
}

void Canvas::ArrangeAll() {
    for (const Ref<Canvas>& canvas : Roots()) {
        canvas->PlaceSelf();
        canvas->tree->Arrange();
    }
}

std::vector<Canvas::Place> Canvas::DrawingOrder() const {
    std::vector<Place> places;
    places.reserve(tree->widgets.size());
    places.push_back({0, 0, 0});
    for (int i = 1; i < int(tree->widgets.size()); ++i) {
        const Widget& widget = tree->widgets[std::size_t(i)];
        Place place = places[std::size_t(widget.parent)];
        if (widget.canvas && widget.canvas->sortingOrder != 0) place = {widget.canvas->sortingOrder, i};
        place.widget = i;
        places.push_back(place);
    }
    std::sort(places.begin(), places.end());
    return places;
}

WidgetFrame Canvas::DrawnFrameOf(const SceneObject& object) const {
    WidgetFrame frame = FrameOf(object, this);
    frame.origin.y = View::Size().y - frame.origin.y;
    frame.right.y = -frame.right.y;
    frame.up.y = -frame.up.y;
    return frame;
}

void Canvas::FindSeen(std::vector<Seen>& seen) const {
    seen.clear();
    Rect screen({0, 0}, View::Size());
    for (const Widget& widget : tree->widgets) {
        Seen state = widget.parent < 0 ? Seen{1, screen, false} : seen[std::size_t(widget.parent)];
        if (widget.group) state.alpha *= widget.group->alpha;
        if (widget.mask && state.alpha > 0) {
            WidgetFrame frame = DrawnFrameOf(*widget.object);
            state.clip = state.clip.Common(frame.Around(widget.rectangle->PlacedRect()));
            state.isClipped = true;
        }
        if (state.clip.width <= 0 || state.clip.height <= 0) state.alpha = 0;
        seen.push_back(state);
    }
}

void Canvas::Draw(Painter& painter, std::vector<Late>& late) {
    static std::vector<Seen> seen;
    FindSeen(seen);
    const Rect* clip = nullptr;
    auto use = [&](const Rect* wanted) {
        if (clip == wanted || (clip && wanted && *clip == *wanted)) return;
        if (clip) painter.PopClip();
        if (wanted) painter.PushClip(*wanted);
        clip = wanted;
    };
    for (const Place& place : DrawingOrder()) {
        const Widget& widget = tree->widgets[std::size_t(place.widget)];
        const Seen& state = seen[std::size_t(place.widget)];
        if (state.alpha <= 0 || widget.firstGraphic == widget.endOfGraphics) continue;
        WidgetBrush brush{
            painter,   DrawnFrameOf(*widget.object), widget.rectangle->PlacedRect(), state.alpha, Scale(),
            state.clip};
        if (worldSpace) brush.scale = WidgetBrush::CalmScale(brush.frame.right.Length());
        for (int j = widget.firstGraphic; j < widget.endOfGraphics; ++j) {
            Graphic* graphic = tree->graphics[std::size_t(j)];
            if (Material::OrPlain(graphic->material).drawnLate) {
                late.push_back({graphic, brush});
                continue;
            }
            use(state.isClipped ? &state.clip : nullptr);
            graphic->Draw(brush);
        }
    }
    use(nullptr);
}

void Canvas::DrawAll(Painter& painter) {
    std::vector<Late> late;
    for (const Ref<Canvas>& canvas : Roots()) canvas->Draw(painter, late);
    for (const Late& entry : late) {
        painter.PushClip(entry.brush.visible);
        entry.graphic->Draw(entry.brush);
        painter.PopClip();
    }
}

void Canvas::FindWidgets(Vector2 position, std::vector<SceneObject*>& found) {
    if (!Refresh()) return;
    std::vector<char> isOpen;
    std::vector<char> isHit;
    for (const Widget& widget : tree->widgets) {
        bool open = widget.parent < 0 || isOpen[std::size_t(widget.parent)];
        if (widget.group && !widget.group->catchesPointer) open = false;
        bool catches = false;
        for (int i = widget.firstGraphic; i < widget.endOfGraphics; ++i) {
            catches = catches || tree->graphics[std::size_t(i)]->catchesPointer;
        }
        bool isInside = false;
        if (open && (widget.mask || catches)) {
            Vector2 place = FrameOf(*widget.object, this).FromScreen(position);
            isInside = widget.rectangle->PlacedRect().Contains(place);
            if (widget.mask && !isInside) open = false;
        }
        isOpen.push_back(open);
        isHit.push_back(open && catches && isInside);
    }
    std::size_t first = found.size();
    for (const Place& place : DrawingOrder()) {
        std::size_t widget = std::size_t(place.widget);
        if (isHit[widget]) found.push_back(tree->widgets[widget].object);
    }
    std::reverse(found.begin() + std::ptrdiff_t(first), found.end());
}
