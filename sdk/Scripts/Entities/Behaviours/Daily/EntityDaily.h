#pragma once

#include <cstdint>
#include <optional>

#include "engine/base/Enumeration.h"
#include "engine/base/Event.h"
#include "sdk/Scripts/Database/RowId.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/ItemDynamic.h"

class QuestActionsOrder;
class QuestData;

// A chest that holds one reward a day. New players get those of the first list, then the second one begins,
// again and again.
class EntityDaily : public EntityBase {
public:
    enum class LogicType {
        // The list lasts for as many days as it has rewards.
        ResetAfterNDays,
        // It begins anew when the player misses a day, and stays at its last reward.
        ResetIfNotDaily
    };

    Event<> OnBeforeCollected;
    Event<> OnCollected;
    Event<> OnReady;

    // ---- As authored ----
    int LevelRequired = 1;
    // -1 is none.
    RowId<QuestData> QuestRequired = -1;
    LogicType Logic = LogicType::ResetAfterNDays;
    std::vector<ItemDynamic> bonusListIntro;
    std::vector<ItemDynamic> bonusListDefault;

    // Today's place in the list.
    int BonusPosition = 0;

    // The whole list, for the player of now.
    ItemList BonusList() const;
    // Today's reward; none when the list is empty.
    SharedItem Bonus() const;
    bool IsCollected() const { return isCollected; }
    void SetIsCollected(bool value);
    void DoCollect() { SetIsCollected(true); }
    void ShowReady() { OnReady(); }
    void SkipToNextDay(bool isDaily);

    bool IsEnabled() const;
    bool IsQuestReached() const;
    bool IsForcedHidden() const { return isForcedHidden; }
    void SetIsForcedHidden(bool value);
    // Shows the chest if its time has come.
    void TryCreate(const ::Player* player);
    void TryCreate(const QuestActionsOrder* quest);

    void Fields(FieldVisitor& fields) override;
    void Init() override;
    void Start() override;
    SceneObject* ViewObjectInstantiate(const ::EntityData* row) override;
    void OnViewEnable() override;
    void BeforeSerialize() override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

private:
    const std::vector<ItemDynamic>& CurrentList() const;
    void Restart();

    bool isForcedHidden = false;
    bool isCollected = false;
    bool useIntroList = true;
    // The day on which the list was begun, in local seconds since year 1.
    std::optional<std::int64_t> firstCollectDate;
};
template <>
inline constexpr auto enumMembers<EntityDaily::LogicType> =
    Members<EntityDaily::LogicType>({{"ResetAfterNDays", 0}, {"ResetIfNotDaily", 1}});
