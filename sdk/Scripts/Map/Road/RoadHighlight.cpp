#include "sdk/Scripts/Map/Road/RoadHighlight.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/Map/Road/Path.h"

namespace {

// Of the canvas, to one of the town.
constexpr float unitsPerCell = 200;

}  // namespace

void RoadHighlight::Fields(FieldVisitor& fields) {
    FadingHighlight::Fields(fields);
    fields("sprite", sprite);
}

void RoadHighlight::OnWake() {
    instance.TakeLatest(this);
}

void RoadHighlight::HighlightLine(const std::vector<SharedRoadPoint>& cells) {
    if (cells.empty()) return;
    Rect all = cells.front()->GetPointWorldRect();
    for (const SharedRoadPoint& cell : cells) {
        Rect own = cell->GetPointWorldRect();
        all = Rect::FromCorners(Vector2::Min(all.Min(), own.Min()), Vector2::Max(all.Max(), own.Max()));
    }
    ShowHighlight({all.Center().x, 0, all.Center().y}, all.Size());
}

void RoadHighlight::HighlightEnableRoad(const SharedRoadPoint& cell) {
    if (!instance || (instance->currentPoint && instance->currentPoint->Point == cell->Point)) return;
    if (!RoadNetwork::EditMode() || !cell->IsAvailible()) return;
    ShowHighlight(cell->PointToWorld3D(), cell->GetPointRect().Size());
    instance->currentPoint = cell;
}

void RoadHighlight::ShowHighlight(const Vector3& position, Vector2 size) {
    if (instance) instance->ShowArea(position, size);
}

void RoadHighlight::Hide() {
    if (instance) instance->FadeAway();
}

void RoadHighlight::HideDeleteButton() {
    auto path = Path::Instance();
    if (path && path->DeleteButton) path->DeleteButton->GetObject()->SetActive(false);
}

SceneObject* RoadHighlight::Picture() const {
    return sprite->GetObject();
}

void RoadHighlight::Resize(Vector2 size) {
    RectangleNode::Of(Picture())->SetSize(size * unitsPerCell);
}
