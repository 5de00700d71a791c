#pragma once

#include <deque>
#include <string>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Lines of text that stack up on the screen and fade.
class ScreenMessage : public Component {
public:
    static constexpr int MAX_MESSAGES = 10;

    float timeToFade = 2;
    float fadeTime = 1;
    Ref<SceneObject> messagePrefab;

    // The first that woke.
    static Ref<ScreenMessage> Instance() { return current; }
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void ShowMessage(const std::string& message);

private:
    Routine Fade(Ref<SceneObject> line);

    inline static ::Instance<ScreenMessage> current;
    std::deque<Ref<SceneObject>> lines;
};
