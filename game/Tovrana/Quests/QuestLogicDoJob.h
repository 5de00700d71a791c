#pragma once

#include "sdk/Scripts/Entities/Components/EntityJob.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Items/ItemFloat.h"
#include "sdk/Scripts/Quests/Steps/Objective.h"
#include "sdk/Scripts/Quests/Steps/QuestLogicOf.h"

class ComponentJobQueueData;

// How often something is to be made, by which kind of building.
class QuestLogicDoJob_Objective : public Objective {
public:
    // For each building that the town has, beside a few at random.
    float Koef = 0;
    int MinAdd = 1;
    int MaxAdd = 3;

    int Count = 0;
    int Progress = 0;
    const EntityData* EntityType = nullptr;

    void Fields(FieldVisitor& fields) override;
    void Generate(EntityCategory category);
    void Generate(const EntityData* row);
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

private:
    void Generate(int placed);
};

// Asks for jobs to be begun, or their products to be collected.
class QuestLogicDoJob : public QuestLogicOf<QuestLogicDoJob_Objective> {
public:
    enum class SelectionKind { ByCategory, ByType };
    enum class JobKind { BeginJob, CollectDrop };

    SelectionKind QuestKind = SelectionKind::ByType;
    EntityCategory Category = EntityCategory::House;
    // One of them is drawn.
    std::vector<const EntityData*> Entities;
    JobKind Job = JobKind::CollectDrop;
    // Products count only in their bonus time.
    bool RequireBonusActive = false;
    std::vector<ItemFloat> RewardPerAction;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    bool ShouldAbandon() override { return !ShownType(); }
    std::string GetObjectivesCorrect() const override;
    bool IsPlayable() const override;
    ItemList GetBonusReward() override;

protected:
    void OnGenerate() override;
    void OnQuestBegin() override;
    void OnEnd() override;
    void OnStart() override;

private:
    void OnCollectDrop(ComponentJobQueueData* queue);
    void OnBeginJob(ComponentJobQueueData* queue, SharedJob job);
    void AddProgress(const ComponentJobQueueData* queue);
    // That stands for the wanted buildings.
    const EntityData* ShownType() const;
};
template <>
inline constexpr auto enumMembers<QuestLogicDoJob::SelectionKind> =
    Members<QuestLogicDoJob::SelectionKind>({{"ByCategory", 0}, {"ByType", 1}});
template <>
inline constexpr auto enumMembers<QuestLogicDoJob::JobKind> =
    Members<QuestLogicDoJob::JobKind>({{"BeginJob", 0}, {"CollectDrop", 1}});
