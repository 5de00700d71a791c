#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Label;
class TweenColor;
class TweenScale;
class WindowBase;

// The one short message that floats over the map. While it shows, others are ignored.
class SoaringText : public Component {
public:
    Ref<Label> text;
    Ref<TweenColor> colorTweener;
    Ref<TweenScale> scaleTweener;
    // Seconds before it fades by itself.
    float delay = 0;
    float duration = 1;
    Event<> hideMessage;

    static Ref<SoaringText> instance() { return current; }
    // Nothing happens in a scene without one.
    static void Say(const std::string& message);
    // That the level is needed.
    static void SayLevel(int level, float fadeDuration = 1);

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // That the level is needed.
    void Init(int level, float fadeDuration);
    void Init(const std::string& message);
    void UpdateText(const std::string& message);
    bool IsActive() const;
    void Hide();
    // Begins the fade.
    void AnimStart();

private:
    void OnWindow(WindowBase*) { Hide(); }
    Routine Wait();

    inline static Instance<SoaringText> current;
    RoutineHandle waiting;
};
