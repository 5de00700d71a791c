#include "game/Scripts/GUI/Windows/Orders/UIQuestProgressBar.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "game/Scripts/GUI/MainSlider.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Tools/Clocks.h"

void UIQuestProgressBar::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("timeText", timeText)("priceText", priceText)("slider", slider)("speedUpButton", speedUpButton);
}

void UIQuestProgressBar::Init(const SharedQuest& order, int index) {
    questInfo = order;
    myIndex = index;
    max = UIOrdersInterface::questManager()->RejectTime();
    Show(order->time());
    speedUpButton->onClick.Clear();
    speedUpButton->onClick.Add(this, [this] {
        if (EntityBoard* board = UIOrdersInterface::questManager()) board->SpeedUp(questInfo);
    });
    StopRoutines(this);
    StartRoutine(this, CountDown());
}

void UIQuestProgressBar::Show(std::int64_t end) {
    delta = std::max<std::int64_t>(0, end - Clocks::time);
    timeText->text = Clocks::SecToTime(float(delta));
    slider->SetValue(max > 0 ? float(max - delta) / float(max) : 1);
    priceText->text = std::to_string(GamePricing::SpeedUpPrice(int(QuestType::Board), end));
}

Routine UIQuestProgressBar::CountDown() {
    while (delta > 0) {
        co_await Seconds(1);
        Show(questInfo->time());
    }
}
