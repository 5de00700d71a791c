#pragma once

#include "sdk/Scripts/GUI/TraningAnimationEnum.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class UITraningAnimation;

// Shows how something is done, until the player closes the window.
class TutorialActionShowAnimation : public TutorialAction {
public:
    TraningAnimationEnum typeAnim = TraningAnimationEnum::SowFields;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    Ref<UITraningAnimation> window;
};
