#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class Sprite;

// Shows a picture over the targets for a while.
class TutorialActionShowBubble : public TutorialAction {
public:
    bool FirstTargetOnly = true;
    float Time = 5;
    const Sprite* Icon = nullptr;
    // In the icon's place.
    Ref<SceneObject> CustomBubble;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    void ApplyBubble(SceneObject* object);
};
