#pragma once

#include "engine/base/Enumeration.h"
#include "engine/base/Event.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/MotionComponent.h"

// Which way the value takes. The first bounce lands on the end, the second takes off from the start.
enum class TweenMethod { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut };
template <>
inline constexpr auto enumMembers<TweenMethod> = Members<TweenMethod>(
    {{"Linear", 0}, {"EaseIn", 1}, {"EaseOut", 2}, {"EaseInOut", 3}, {"BounceIn", 4}, {"BounceOut", 5}});

enum class TweenStyle { Once, Loop, BackAndForth };
template <>
inline constexpr auto enumMembers<TweenStyle> =
    Members<TweenStyle>({{"Once", 0}, {"Loop", 1}, {"BackAndForth", 2}});

// Takes one value of its object from a start to an end and back. It plays while it is enabled: one that is
// authored enabled begins by itself, and a run that ends disables it.
class Tween : public MotionComponent {
public:
    float duration = 1;
    // Before a run that begins anew, in seconds.
    float delay = 0;
    TweenMethod method = TweenMethod::Linear;
    TweenStyle style = TweenStyle::Once;
    // Applied after the method; without keys it changes nothing.
    AnimationCurve curve;

    // At the end of each run, in either direction, when the tween is disabled already: playing it again in
    // here works. To set the one listener there is, clear the event first.
    Event<> onFinished;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override { BeginSteps(); }

    // From where it is now towards the end or the start. The end of the run is also reported when it is there
    // already.
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Play(bool forward);
    // Shows the start, and makes the next run wait for the delay. A tween that is playing begins anew,
    // forward.
    void ResetToBeginning();
    // A whole run of so many seconds, with its delay.
    void PlayFromStart(float seconds);
    // 0 at the start, 1 at the end, before method and curve.
    float Factor() const { return factor; }
    // Shows the value at this factor.
    void Sample(float at);

    virtual void StartFromPresent() {}
    virtual void EndAtPresent() {}

    // The object's tween of this class. A missing one is added, disabled, with both ends at the present
    // value.
    template <class T>
    static T* Of(SceneObject* object) {
        return static_cast<T*>(Of(object, ClassInfo::Of<T>()));
    }
    // Plays it once from its start, without delay. Whoever waited for the end of an earlier run is forgotten.
    // Set its ends next, and then call FinishIfInstant.
    template <class T>
    static T* Begin(SceneObject* object, float seconds) {
        T* tween = Of<T>(object);
        tween->Restart(seconds);
        return tween;
    }
    // A duration of 0 or less shows the end at once and doesn't play.
    void FinishIfInstant();

protected:
    Tween() : MotionComponent(Phase::Tweens) {}

    // Begin, from the present value to this one.
    template <class T, class Value>
    static T* BeginTo(SceneObject* object, float seconds, const Value& to) {
        T* tween = Begin<T>(object, seconds);
        tween->StartFromPresent();
        tween->to = to;
        tween->FinishIfInstant();
        return tween;
    }

    // `factor` has gone through method and curve and may lie outside 0 to 1.
    virtual void OnUpdate(float factor) = 0;

private:
    static Tween* Of(SceneObject* object, const ClassInfo& info);
    void Restart(float seconds);
    void StepMotion(float seconds) override;

    float factor = 0;
    float waited = 0;
    bool isForward = true;
};
