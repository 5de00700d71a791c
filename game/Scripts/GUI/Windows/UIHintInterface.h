#pragma once

#include "game/Scripts/GUI/Windows/HintBase.h"

class SpriteToggle;

// How many people live in the town, and how many there is room for.
class UIHintInterface : public HintBase {
public:
    Ref<Label> currentCountText;
    Ref<Label> maxCountText;
    Ref<Label> attentionText;
    Ref<SpriteToggle> attentionImage;

    UIHintInterface() : HintBase(-280) {}
    static Ref<UIHintInterface> Instance() { return instance; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

protected:
    void OnOpen() override;

private:
    void Init();

    inline static ::Instance<UIHintInterface> instance;
};
