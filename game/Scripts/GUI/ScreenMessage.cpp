#include "game/Scripts/GUI/ScreenMessage.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/scene/SceneObject.h"

void ScreenMessage::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("timeToFade", timeToFade)("fadeTime", fadeTime)("messagePrefab", messagePrefab);
}

void ScreenMessage::OnWake() {
    current.TakeIfNone(this);
}

void ScreenMessage::ShowMessage(const std::string& message) {
    SceneObject* line = messagePrefab->Copy(GetObject());
    line->SetLocalScale(Vector3::One());
    line->GetComponent<Label>()->text = message;
    lines.emplace_back(line);
    StartRoutine(this, Fade(line));
    if (int(lines.size()) > MAX_MESSAGES) {
        DestroyNow(lines.front());
        lines.pop_front();
    }
}

Routine ScreenMessage::Fade(Ref<SceneObject> line) {
    co_await Seconds(timeToFade);
    if (!line) co_return;
    TweenAlpha::Begin(line, fadeTime, 0);
    co_await Seconds(fadeTime);
    if (!line) co_return;
    if (!lines.empty()) lines.pop_front();
    DestroyNow(line);
}
