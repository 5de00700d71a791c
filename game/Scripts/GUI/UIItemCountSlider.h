#pragma once

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "game/Scripts/GUI/UIValueSlider.h"

class Label;

// The experience bar. A new level shows as a fill to the end of the old one and a jump to what is carried
// over.
class UIItemCountSlider : public UIValueSlider {
public:
    // With the id of the experience item.
    inline static Static<Event<int>> OnAnimationEnd;

    Ref<Label> levelText;
    // Takes the number's place at the last level.
    Ref<Label> maxText;

    void Fields(FieldVisitor& fields) override;
    void Init();
    // Whatever the value, the bar moves to the player's experience.
    void SetTarget(int value) override;
    void AnimationFinish() override;
    void Overval();

private:
    void ShowLevel(int newLevel);

    int overval = -1;
    int level = 0;
};
