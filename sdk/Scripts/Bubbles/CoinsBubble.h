#pragma once

#include "sdk/Scripts/Bubbles/BubbleButton.h"

class Animator;

// Coins or goods that wait to be taken.
class CoinsBubble : public BubbleButton {
public:
    Ref<Animator> animator;

    void Fields(FieldVisitor& fields) override;
    void ShowShine();

private:
    Ref<SceneObject> _shine;
};
