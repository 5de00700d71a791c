#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Highlighting/FadingHighlight.h"
#include "sdk/Scripts/Map/Road/RoadPoint.h"

class Image;

// Marks cells of a road or footpath that are selected.
class RoadHighlight : public FadingHighlight {
public:
    // These do nothing when the scene has no highlight. The cells lie in a row.
    static void HighlightLine(const std::vector<SharedRoadPoint>& cells);
    // A cell that may be laid, during an edit.
    static void HighlightEnableRoad(const SharedRoadPoint& cell);
    static void ShowHighlight(const Vector3& position, Vector2 size);
    static void Hide();
    static void HideDeleteButton();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

protected:
    SceneObject* Picture() const override;
    void Resize(Vector2 size) override;

private:
    inline static Instance<RoadHighlight> instance;

    // On a canvas in the town.
    Ref<Image> sprite;
    SharedRoadPoint currentPoint;
};
