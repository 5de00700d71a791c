#include "sdk/Scripts/Highlighting/SelectionHighlight.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Map/MapObject.h"

namespace {

// Pictures of buildings reach a little over their cells.
constexpr float objectMargin = 1.15f;
constexpr float objectOffset = 0.15f;

}  // namespace

void SelectionHighlight::Fields(FieldVisitor& fields) {
    FadingHighlight::Fields(fields);
    fields("sprite", sprite);
}

void SelectionHighlight::OnWake() {
    current.TakeLatest(this);
}

void SelectionHighlight::ShowHighlight(MapObject* mapObject, bool doFollow) {
    if (!current) return;
    current->FadeTo([object = Ref<MapObject>(mapObject), doFollow] {
        if (!object) return;
        current->Appear(Vector2(object->MapSize().x, object->MapSize().z) * objectMargin);
        if (doFollow) {
            StartRoutine(current, current->Follow(object));
        } else {
            current->Place(object->GetObject()->Position(), objectOffset);
        }
    });
}

void SelectionHighlight::ShowHighlight(const Vector3& position, Vector2 size) {
    if (current) current->ShowArea(position, size);
}

void SelectionHighlight::Hide() {
    if (current) current->FadeAway();
}

SceneObject* SelectionHighlight::Picture() const {
    return sprite->GetObject();
}

void SelectionHighlight::Resize(Vector2 size) {
    Picture()->SetLocalScale({size.x, size.y, 1});
}

Routine SelectionHighlight::Follow(Ref<MapObject> mapObject) {
    while (mapObject) {
        Place(mapObject->GetObject()->Position(), objectOffset);
        co_await NextFrame();
    }
}
