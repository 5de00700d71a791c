#pragma once

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/Quests/PremadeQuest.h"
#include "sdk/Scripts/User/PlayerStoredOptional.h"

class EntityBase;
class TaskData;

// A book of orders: it hands out those written by hand before those that are generated, and knows which of
// them are done. The orders themselves are saved by their holders, who return them here after a load.
class TaskManagerBasic : public PlayerStoredOptional {
public:
    inline static Static<Event<TaskManagerBasic*, SharedQuest>> OnGlobalQuestNew;
    inline static Static<Event<TaskManagerBasic*, SharedQuest>> OnGlobalQuestComplete;
    inline static Static<Event<TaskManagerBasic*, SharedQuest>> OnGlobalQuestReject;
    inline static Static<Event<TaskManagerBasic*>> OnGlobalUpdate;

    Event<SharedQuest> OnQuestNew;
    Event<SharedQuest> OnQuestComplete;
    // Rejected or cancelled.
    Event<SharedQuest> OnQuestReject;
    Event<> OnUpdate;

    // In the order in which they were added.
    std::vector<SharedQuest> ActiveQuests;
    int AppearLevel = 0;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    virtual QuestType GetQuestType() const = 0;
    // The one who holds the order, or should take it.
    virtual EntityBase* GetTarget(const SharedQuest& order) const = 0;
    virtual bool IsAvailable() const;
    virtual bool IsReady() const { return IsAvailable(); }

    // ---- Orders come. None when there is none to have. ----
    SharedQuest AddQuest(const TaskData* row);
    // One that asks for something: without tasks it would be a present.
    SharedQuest AddRequest(const TaskData* row);
    void AddQuest(const SharedQuest& order);
    // As its holder saved it. One that was done stays so, and doesn't come under way again.
    SharedQuest AddQuest(const JsonObject& data);

    // ---- Orders written by hand ----
    SharedPremade GetPremade(const std::vector<SharedPremade>& list) const;
    virtual SharedPremade GetPremade(const TaskData* row) const;
    bool GotPremade(const TaskData* row) const { return GetPremade(row) != nullptr; }
    int GetAvailiblePremadeCount(const TaskData* row) const;
    bool QuestIsAvaliable(const SharedPremade& premade) const;
    static SharedPremade GetPremadeById(int complexId);
    // It may be handed out again.
    void ResetCompletionFlag(int complexId);

    // ---- Orders end ----
    virtual bool QuestComplete(const SharedQuest& order);
    // Counts as done too; refused for orders that can't be skipped.
    virtual bool QuestReject(const SharedQuest& order);
    // Can be handed out again.
    bool QuestCancel(const SharedQuest& order);
    bool QuestIsComplete(const SharedQuest& order) const;

    SharedQuest FindQuest(int id) const;
    SharedQuest FindQuest(const ItemData* item) const;

    JsonObject Serialize() override;
    void BeforeDeserialize() override;
    void Deserialize(const JsonObject& section) override;

private:
    SharedQuest MakeQuest(const TaskData* row) const;
    SharedPremade OwnPremade(const SharedPremade& authored) const;
    void Settle(const SharedQuest& order);
    bool IsPremadeDone(int complexId) const;

    std::vector<int> CompletePremades;
    JsonObject serialized{nullptr};
    bool changed = false;
};
