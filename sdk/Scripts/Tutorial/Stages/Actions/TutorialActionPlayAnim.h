#pragma once

#include <string>

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Plays an animation of the targets, or sets what decides which one plays.
class TutorialActionPlayAnim : public TutorialAction {
public:
    enum class Mode { Animation, Trigger, Bool };

    std::string AnimationName = "idle";
    Mode UsageMode = Mode::Animation;
    // For Bool.
    bool IsEnabled = true;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override { return "PlayAnim: " + AnimationName; }

protected:
    void Begin() override;

private:
    void PlayOn(SceneObject* object);
};
template <>
inline constexpr auto enumMembers<TutorialActionPlayAnim::Mode> =
    Members<TutorialActionPlayAnim::Mode>({{"Animation", 0}, {"Trigger", 1}, {"Bool", 2}});
