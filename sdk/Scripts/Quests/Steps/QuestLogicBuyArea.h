#pragma once

#include "sdk/Scripts/Items/ItemFloat.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

class Area;

// Asks for a piece of land to be bought.
class QuestLogicBuyArea : public QuestLogic {
public:
    // Auto takes the cheapest one that the player may buy.
    enum class SelectionKind { Manual, Auto };

    SelectionKind Kind = SelectionKind::Manual;
    int AreaIndex = -1;
    // For each coin of its price.
    std::vector<ItemFloat> RewardPerCoin;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    void InitObjectives(bool forced) override;
    // Land that the town lacks for now may be back with the next start.
    bool HasObjective() const override { return AreaIndex < 0 || Target(); }
    bool ShouldAbandon() override { return !Target(); }
    ItemList GetBonusReward() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    Area* Target() const;
    void SetTarget(const Area* area);

protected:
    void OnQuestBegin() override;
    void OnEnd() override;
    void OnStart() override;

private:
    bool CheckComplete() const;
    void CheckUnlocked(Area* area, bool isUnlocked);

    // It has looked for the cheapest one.
    bool isSelected = false;
};
template <>
inline constexpr auto enumMembers<QuestLogicBuyArea::SelectionKind> =
    Members<QuestLogicBuyArea::SelectionKind>({{"Manual", 0}, {"Auto", 1}});
