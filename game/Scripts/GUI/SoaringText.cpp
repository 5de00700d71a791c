#include "game/Scripts/GUI/SoaringText.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/motion/TweenColor.h"
#include "engine/motion/TweenScale.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Localization/Language.h"

void SoaringText::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("text", text)("colorTweener", colorTweener)("scaleTweener", scaleTweener);
    fields("delay", delay)("duration", duration);
}

void SoaringText::OnWake() {
    current.TakeLatest(this);
}
void SoaringText::OnEnabled() {
    GUIManager::OnWindowOpened().Add(this, &SoaringText::OnWindow);
}
void SoaringText::OnDisabled() {
    GUIManager::OnWindowOpened().Remove(this, &SoaringText::OnWindow);
}

void SoaringText::Say(const std::string& message) {
    if (current) current->Init(message);
}
void SoaringText::SayLevel(int level, float fadeDuration) {
    if (current) current->Init(level, fadeDuration);
}

bool SoaringText::IsActive() const {
    return text->GetObject()->IsActive();
}

void SoaringText::Init(int level, float fadeDuration) {
    if (IsActive()) return;
    duration = fadeDuration;
    Init(Language::Get("Level_needed", {std::to_string(level)}));
}

void SoaringText::Init(const std::string& message) {
    if (IsActive()) return;
    // A tap on the map starts the fade.
    if (auto camera = GameCamera::instance()) camera->preClick.Add(this, &SoaringText::AnimStart);
    text->GetObject()->SetActive(true);
    text->GetObject()->SetLocalScale(Vector3::One());
    text->color = Color::White();
    text->text = message;
    waiting.Stop();
    waiting = StartRoutine(this, Wait());
}

void SoaringText::UpdateText(const std::string& message) {
    text->text = message;
}

Routine SoaringText::Wait() {
    co_await Seconds(delay);
    AnimStart();
}

void SoaringText::AnimStart() {
    scaleTweener->onFinished.Clear();
    scaleTweener->onFinished.Add(this, &SoaringText::Hide);
    colorTweener->PlayFromStart(duration);
    scaleTweener->PlayFromStart(duration);
    if (auto camera = GameCamera::instance()) camera->preClick.Remove(this, &SoaringText::AnimStart);
}

void SoaringText::Hide() {
    hideMessage();
    // Or the next tap would end the next message.
    if (auto camera = GameCamera::instance()) camera->preClick.Remove(this, &SoaringText::AnimStart);
    text->GetObject()->SetActive(false);
    colorTweener->SetEnabled(false);
    scaleTweener->SetEnabled(false);
    waiting.Stop();
}
