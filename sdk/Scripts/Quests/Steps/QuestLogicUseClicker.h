#pragma once

#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicCounter.h"

class ClickerGroup;

// Asks for taps on what grows, flies or lies about in the town.
class QuestLogicUseClicker : public QuestLogicCounter {
public:
    // The numbers of their groups.
    std::vector<int> ClickerTypes;
    int Count = 10;
    const Sprite* Icon = nullptr;
    StringLocale ClickerName{"Clickers"};
    StringLocale ClickerHint;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;

protected:
    void OnQuestBegin() override;
    void OnEnd() override;
    int Required() const override { return Count; }

private:
    void OnClick(ClickerGroup* group);
    std::string Hint() const;
};
