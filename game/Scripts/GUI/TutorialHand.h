#pragma once

#include "engine/scene/Routine.h"
#include "game/Scripts/GUI/FloatingElement.h"

class Image;

// A hand that comes, points, goes along its targets and lets go, again and again.
class TutorialHand : public FloatingElement {
public:
    void OnEnabled() override;
    void OnDisabled() override { OnHide(); }

protected:
    void OnShow() override;
    void OnHide() override;

private:
    Routine Animate();

    Ref<Image> img;
    Ref<TweenAlpha> tweener;
};
