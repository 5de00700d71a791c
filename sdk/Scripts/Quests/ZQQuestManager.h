#pragma once

#include <array>

#include "engine/base/Static.h"
#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Scripts/Quests/QuestList.h"
#include "sdk/Scripts/User/PlayerStored.h"

class EntitiesController;

// The player's quests. It begins them when there is room, offers those that the player may choose, and pays.
class ZQQuestManager : public PlayerStored {
public:
    using QuestList = ::QuestList;

    // The first of the offered quests has changed.
    inline static Static<Event<const QuestData*>> OnQuestPending;
    inline static Static<Event<QuestActionsOrder*>> OnQuestBegin;
    inline static Static<Event<QuestActionsOrder*, QuestActions*>> OnQuestStage;
    // The stage is none for the steps of lessons.
    inline static Static<Event<QuestActions*, QuestLogic*>> OnQuestUpdateProgress;
    inline static Static<Event<QuestActionsOrder*>> OnQuestComplete;
    inline static Static<Event<const QuestData*>> OnQuestWaitForClaim;
    inline static Static<Event<const QuestData*, ItemList>> OnQuestClaimed;

    // Of all lists together, running and offered ones.
    int MaxQuestsActive = 3;
    QuestList QuestsGeneric{QuestCategory::Generic};
    QuestList QuestsStory{QuestCategory::Story};
    QuestList QuestsCharacter{QuestCategory::Character};
    QuestList QuestsSpecial{QuestCategory::Special};

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDeactivated() override { BreakOff(); }

    // Begins or stops all lists.
    void SetQuestsEnabled(bool value);
    // The earlier ones take the room first.
    std::array<QuestList*, 4> AllQuests();
    std::array<const QuestList*, 4> AllQuests() const;
    std::vector<QuestActionsOrder*> ActiveQuests() const;
    // Whether the town on show is the player's own. Quests only run there.
    bool IsAtHome() const;
    // In all lists.
    void Begin(bool ignoreTimeouts);

    bool IsPlaying(const QuestData* quest) const { return GetActive(quest) != nullptr; }
    bool IsComplete(const QuestData* quest) const;
    bool IsPlayingOrComplete(const QuestData* quest) const { return IsPlaying(quest) || IsComplete(quest); }
    bool IsPlayingOrComplete(int id) const;
    QuestActionsOrder* GetActive(const QuestData* quest) const;
    void QuestComplete(QuestActionsOrder* order) { OnQuestComplete(order); }

    // ---- Offers ----
    // What the player is offered first.
    const QuestData* QuestPending() const { return questsQueued.empty() ? nullptr : questsQueued.front(); }
    const std::vector<const QuestData*>& QuestsQueued() const { return questsQueued; }
    void PendingEnqueue(const QuestData* quest);
    // The player accepts the one that was shown, or else the first.
    bool QuestPendingBegin(const QuestData* shown = nullptr);

    // ---- Rewards ----
    // The player may claim the reward of the order's stage.
    void PutReward(QuestActionsOrder* order);
    bool IsClaimable(const QuestActionsOrder* order) const;
    // Pays it, once. False when it can't be claimed or doesn't fit; `rewards` then stays empty.
    bool GetReward(QuestActionsOrder* order, ItemList* rewards = nullptr);
    const std::vector<Ref<QuestActionsOrder>>& GetRewardsPending() const { return pendingReward; }
    void DropReward(QuestActionsOrder* order) { std::erase(pendingReward, order); }

    JsonObject Serialize() override;
    void BeforeDeserialize() override { BreakOff(); }
    void Deserialize(const JsonObject& section) override;

    static void InitStatics();

private:
    void OnLoaded(::Player* player, bool isFirstLoad);
    void OnTownBuilt(EntitiesController* town);
    void OnLevelUpAnimation(::Player* player);
    void OnStageStopped(TutorialBase*) { Begin(false); }
    void RestartGeneric();
    // All that runs, waits or is offered ends without a reward. What was saved of it goes on later.
    void BreakOff();

    bool isEnabled = false;
    std::vector<const QuestData*> questsQueued;
    std::vector<Ref<QuestActionsOrder>> pendingReward;
};
