#include "sdk/Scripts/Highlighting/FadingHighlight.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr float height = 0.1f;
constexpr float areaOffset = 0.1f;
constexpr const char* showing = "show";

}  // namespace

void FadingHighlight::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("highlight", highlight)("alphaTweener", alphaTweener);
}

void FadingHighlight::Start() {
    alphaTweener->duration = 0.2f;
}

void FadingHighlight::FadeTo(std::function<void()> step) {
    StopRoutines(this);
    StartRoutine(this, ShowRoutine(std::move(step)), showing);
}

Routine FadingHighlight::ShowRoutine(std::function<void()> step) {
    FadeOut();
    while (Picture()->IsActive()) co_await NextFrame();
    co_await NextFrame();
    step();
}

void FadingHighlight::ShowArea(const Vector3& position, Vector2 size) {
    FadeTo([this, position, size] {
        Appear(size);
        Place(position, areaOffset);
    });
}

void FadingHighlight::FadeAway() {
    StopRoutines(this, showing);
    FadeOut();
}

void FadingHighlight::FadeOut() {
    if (!Picture()->IsActive()) return;
    alphaTweener->onFinished.Clear();
    alphaTweener->onFinished.Add(this, [this] { Picture()->SetActive(false); });
    alphaTweener->PlayReverse();
}

void FadingHighlight::Appear(Vector2 size) {
    Picture()->SetActive(true);
    alphaTweener->onFinished.Clear();
    alphaTweener->PlayForward();
    Resize(size);
}

void FadingHighlight::Place(const Vector3& position, float offset) {
    highlight->SetPosition({position.x + offset, height, position.z + offset});
}
