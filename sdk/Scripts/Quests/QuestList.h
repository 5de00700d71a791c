#pragma once

#include <map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Items/UnknownRecords.h"
#include "sdk/Scripts/Tools/ISerializable.h"
#include "sdk/Scripts/Tools/JsonObject.h"

class QuestActions;
class ZQQuestManager;

// The quests of one category: which are done, which run, and which comes next.
class QuestList : public ISerializable<JsonObject> {
public:
    using Quest = const QuestData*;

    // A new round begins: nothing runs, and nothing is complete.
    Event<> OnBegin;
    // No quest is left.
    Event<> OnEnd;

    // Its lists do nothing before the player was read.
    Ref<ZQQuestManager> Owner;
    const QuestCategory Category;
    // Its quests are offered to the player.
    bool UseQuestPending = true;
    // Seconds after which another one may follow one that has begun.
    int Timeout = 0;
    // Running and offered ones.
    int MaxActive = 1;

    explicit QuestList(QuestCategory category) : Category(category) {}
    void Fields(FieldVisitor& fields);

    const std::vector<Quest>& AuthoredQuests() const { return quests; }
    // In the order in which they are played. A shuffled round keeps the quests that it began with.
    const std::vector<Quest>& Quests() const { return customOrder.empty() ? quests : customOrder; }
    void Shuffle();
    void Deshuffle() { customOrder.clear(); }

    // ---- What is done, and what runs ----
    bool IsComplete(Quest quest) const;
    const std::vector<Quest>& CompleteQuests() const { return complete; }
    void ForceCompleteQuest(Quest quest);
    void EraseProgress() { complete.clear(); }
    // The running order of the quest; none when it doesn't run.
    QuestActionsOrder* GetActive(Quest quest) const;
    const std::vector<Ref<QuestActionsOrder>>& GetCurrents() const { return active; }
    // The stage that the first running quest plays.
    QuestActions* GetCurrent() const;
    bool IsQuestPending(Quest quest) const;
    bool GotSavegame(Quest quest) const;

    // ---- Quests begin ----
    // Begins or offers as many as there is room for.
    void Begin(bool ignoreTimeouts);
    // The player has accepted the quest. False when it can't begin here.
    bool BeginPending(Quest quest);
    // Goes on with quests that ran when the game ended.
    void Resume();
    void Stop();

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

private:
    bool CheckConditions(Quest quest) const;
    Quest GetNext() const;
    Quest TakeQueued();
    bool HasRoom() const;
    bool HasRunningRoom() const;
    static bool ShouldAbandon(Quest quest);
    void BeginQuest(Quest quest, bool ignoreTimeouts);
    void Finish(QuestActionsOrder* order);
    void GoOn();
    JsonObject SerializeOrder(QuestActionsOrder* order) const;

    std::vector<Quest> quests;
    // Empty for none.
    std::vector<Quest> customOrder;
    // They come before all others.
    std::vector<Quest> queued;
    std::vector<Ref<QuestActionsOrder>> active;
    std::vector<Quest> complete;
    UnknownRecords unknown;
    // Where quests of an earlier run of the game go on, by their ids.
    std::map<int, JsonObject> savegames;
    RoutineHandle timer;
    // It is choosing quests: whoever asks for more gets them from there.
    bool isBeginning = false;
};
