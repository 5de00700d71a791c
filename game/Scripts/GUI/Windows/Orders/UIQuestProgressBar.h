#pragma once

#include <cstdint>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class Button;
class Label;
class MainSlider;

// How long the place of a rejected order still waits for a new one.
class UIQuestProgressBar : public Component {
public:
    Ref<Label> timeText;
    Ref<Label> priceText;
    Ref<MainSlider> slider;
    Ref<Button> speedUpButton;

    void Fields(FieldVisitor& fields) override;
    void Init(const SharedQuest& order, int index);

private:
    void Show(std::int64_t end);
    Routine CountDown();

    SharedQuest questInfo;
    int myIndex = -1;
    // The whole wait, and what is left of it.
    int max = 0;
    std::int64_t delta = 0;
};
