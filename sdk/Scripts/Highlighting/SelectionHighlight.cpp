#include "sdk/Scripts/Highlighting/SelectionHighlight.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Map/MapObject.h"

namespace {

// Pictures of buildings reach a little over their cells.
constexpr float objectMargin = 1.15f;
constexpr float objectOffset = 0.15f;
constexpr float areaOffset = 0.1f;
constexpr float height = 0.1f;
constexpr const char* showing = "show";

}  // namespace

void SelectionHighlight::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("highlight", highlight)("sprite", sprite)("alphaTweener", alphaTweener);
}

void SelectionHighlight::OnWake() {
    current.TakeLatest(this);
}

void SelectionHighlight::Start() {
    alphaTweener->duration = 0.2f;
}

void SelectionHighlight::ShowHighlight(MapObject* mapObject, bool doFollow) {
    Show([object = Ref<MapObject>(mapObject), doFollow] {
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
    Show([position, size] {
        current->Appear(size);
        current->Place(position, areaOffset);
    });
}

void SelectionHighlight::Hide() {
    if (!current) return;
    StopRoutines(current, showing);
    current->FadeOut();
}

void SelectionHighlight::Show(std::function<void()> step) {
    if (!current) return;
    StopRoutines(current);
    StartRoutine(current, current->ShowRoutine(std::move(step)), showing);
}

Routine SelectionHighlight::ShowRoutine(std::function<void()> step) {
    FadeOut();
    while (sprite->GetObject()->IsActive()) co_await NextFrame();
    co_await NextFrame();
    step();
}

void SelectionHighlight::FadeOut() {
    if (!sprite->GetObject()->IsActive()) return;
    alphaTweener->onFinished.Clear();
    alphaTweener->onFinished.Add(this, [this] { sprite->GetObject()->SetActive(false); });
    alphaTweener->PlayReverse();
}

Routine SelectionHighlight::Follow(Ref<MapObject> mapObject) {
    while (mapObject) {
        Place(mapObject->GetObject()->Position(), objectOffset);
        co_await NextFrame();
    }
}

void SelectionHighlight::Appear(Vector2 size) {
    sprite->GetObject()->SetActive(true);
    alphaTweener->onFinished.Clear();
    alphaTweener->PlayForward();
    sprite->GetObject()->SetLocalScale({size.x, size.y, 1});
}

void SelectionHighlight::Place(const Vector3& position, float offset) {
    highlight->SetPosition({position.x + offset, height, position.z + offset});
}
