#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogicCounter.h"

// Asks for goods: to gain, to have, to hand in or to use up.
class QuestLogicCollect : public QuestLogicCounter {
public:
    // Bring takes them when the player claims the quest's reward.
    enum class Kind { Collect, Store, Bring, Spend };

    Kind QuestKind = Kind::Collect;
    SharedItem Item;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;
    JsonObject Serialize() override;

protected:
    void OnQuestBegin() override;
    void OnQuestEnd() override;
    int Required() const override { return Item->Count; }
    int GetProgress() const override;

private:
    bool IsCounted() const { return QuestKind == Kind::Collect || QuestKind == Kind::Spend; }
    void ItemCheck(int itemId, int change, StatisticTag tag);
    void OnClaim(const QuestData* quest, ItemList rewards);
    void ShowBuyer();
};
template <>
inline constexpr auto enumMembers<QuestLogicCollect::Kind> =
    Members<QuestLogicCollect::Kind>({{"Collect", 0}, {"Store", 1}, {"Bring", 2}, {"Spend", 3}});
