#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Highlighting/FadingHighlight.h"

class MapObject;
class SpriteRenderer;

// The ring on the ground under the chosen building, or around an area that is being edited.
class SelectionHighlight : public FadingHighlight {
public:
    // These do nothing when the scene has no ring.
    static void ShowHighlight(MapObject* mapObject, bool doFollow);
    // In cells.
    static void ShowHighlight(const Vector3& position, Vector2 size);
    static void Hide();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

protected:
    SceneObject* Picture() const override;
    void Resize(Vector2 size) override;

private:
    inline static Instance<SelectionHighlight> current;

    Routine Follow(Ref<MapObject> mapObject);

    Ref<SpriteRenderer> sprite;
};
