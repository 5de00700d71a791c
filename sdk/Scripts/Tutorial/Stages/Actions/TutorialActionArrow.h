#pragma once

#include <cstdint>

#include "engine/base/Enumeration.h"
#include "engine/base/Vector3.h"
#include "engine/motion/Easing.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Points at targets: with an arrow, or with a hand that leads from one to the next.
class TutorialActionArrow : public TutorialAction {
public:
    enum class Mode : std::uint8_t {
        FirstEntity,
        FirstUI,
        UI2Entity,
        Entity2UI,
        Hide,
        UIs,
        Entities,
        SwapClear
    };

    Mode ArrowMode = Mode::FirstEntity;
    // Of an arrow from its target, or how far the hand swings across it.
    Vector3 Side;
    float ArrowRotation = 0;

    void Fields(FieldVisitor& fields) override;
    TutorialActionArrow* Set(Mode mode, const Vector3& side, float rotation);

protected:
    void Begin() override;

private:
    // Of the hand, which begins with the first.
    void AddStop(SceneObject* target, Easing::EaseFunction easing, const Vector3& offset = {});
};
template <>
inline constexpr auto enumMembers<TutorialActionArrow::Mode> =
    Members<TutorialActionArrow::Mode>({{"FirstEntity", 0},
                                        {"FirstUI", 1},
                                        {"UI2Entity", 2},
                                        {"Entity2UI", 3},
                                        {"Hide", 4},
                                        {"UIs", 5},
                                        {"Entities", 6},
                                        {"SwapClear", 7}});
