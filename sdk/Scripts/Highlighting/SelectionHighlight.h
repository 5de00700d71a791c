#pragma once

#include <functional>

#include "engine/base/Static.h"
#include "engine/base/Vector2.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"

class MapObject;
class SpriteRenderer;
class TweenAlpha;

// The ring on the ground under the chosen building, or around an area that is being edited. There is one:
// what is shown next waits until it has faded from its old place.
class SelectionHighlight : public Component {
public:
    // These do nothing when the scene has no ring.
    static void ShowHighlight(MapObject* mapObject, bool doFollow);
    // In cells.
    static void ShowHighlight(const Vector3& position, Vector2 size);
    // Also what still waits to be shown.
    static void Hide();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

private:
    inline static Instance<SelectionHighlight> current;

    // The step runs once the ring has gone.
    static void Show(std::function<void()> step);
    Routine ShowRoutine(std::function<void()> step);
    void FadeOut();
    Routine Follow(Ref<MapObject> mapObject);
    void Appear(Vector2 size);
    void Place(const Vector3& position, float offset);

    // What is placed on the ground, and the picture below it.
    Ref<SceneObject> highlight;
    Ref<SpriteRenderer> sprite;
    Ref<TweenAlpha> alphaTweener;
};
