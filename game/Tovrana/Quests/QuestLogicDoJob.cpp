#include "game/Tovrana/Quests/QuestLogicDoJob.h"

#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

// ---- The objective ----

void QuestLogicDoJob_Objective::Fields(FieldVisitor& fields) {
    Objective::Fields(fields);
    fields("Koef", Koef)("MinAdd", MinAdd)("MaxAdd", MaxAdd);
}

void QuestLogicDoJob_Objective::Generate(EntityCategory category) {
    Generate(int(Player::Current()->Entities->GetEntities(category).size()));
}

void QuestLogicDoJob_Objective::Generate(const EntityData* row) {
    if (!row) return;
    EntityType = row;
    Generate(int(Player::Current()->Entities->GetEntities(row).size()));
}

void QuestLogicDoJob_Objective::Generate(int placed) {
    Progress = 0;
    Count = std::max(1, Random::Range(MinAdd, MaxAdd + 1) + RoundUp(Koef * float(placed)));
}

JsonObject QuestLogicDoJob_Objective::Serialize() {
    JsonObject record = Objective::Serialize();
    record.Set("c", Count);
    record.Set("p", Progress);
    if (EntityType) record.Set("e", EntityType->id);
    return record;
}

void QuestLogicDoJob_Objective::Deserialize(const JsonObject& record) {
    Objective::Deserialize(record);
    JSONHelper::Get(record, "c", &Count);
    JSONHelper::Get(record, "p", &Progress);
    EntityType = EntityDatabase::instance()->Item(JSONHelper::Get(record, "e", -1));
}

// ---- The step ----

void QuestLogicDoJob::Fields(FieldVisitor& fields) {
    QuestLogicOf::Fields(fields);
    fields("QuestKind", QuestKind)("Category", Category)("Entities", Entities)("Job", Job);
    fields("RequireBonusActive", RequireBonusActive)("RewardPerAction", RewardPerAction);
}

void QuestLogicDoJob::OnGenerate() {
    if (!Obj()) return Log::Error("Objective in DoJob is Null for " + name());
    if (QuestKind == SelectionKind::ByCategory) return Obj()->Generate(Category);
    const ::Player* player = ::Player::Current();
    RowList candidates;
    for (std::size_t i = Entities.size(); i-- > 0;) {
        const EntityData* row = Entities[i];
        if (!row) {
            Log::Error("Entity for DoJob Quest is not specified! " + name());
        } else if (row->GetMinLevel() <= player->level() || player->Entities->GetEntity(row)) {
            candidates.push_back(row);
        }
    }
    Obj()->Generate(Extensions::GetRandom(candidates));
}

void QuestLogicDoJob::OnQuestBegin() {
    QuestLogicOf::OnQuestBegin();
    if (Job == JobKind::CollectDrop) {
        ComponentJobQueueData::OnGlobalDropsClaimed.Add(this, &QuestLogicDoJob::OnCollectDrop);
    } else {
        ComponentJobQueueData::OnGlobalProduceEnqueue.Add(this, &QuestLogicDoJob::OnBeginJob);
    }
}

void QuestLogicDoJob::OnEnd() {
    ComponentJobQueueData::OnGlobalDropsClaimed.Remove(this, &QuestLogicDoJob::OnCollectDrop);
    ComponentJobQueueData::OnGlobalProduceEnqueue.Remove(this, &QuestLogicDoJob::OnBeginJob);
}

void QuestLogicDoJob::OnStart() {
    if (Obj()->Progress >= Obj()->Count) Complete();
}

void QuestLogicDoJob::OnCollectDrop(ComponentJobQueueData* queue) {
    if (!RequireBonusActive || queue->BonusActive) AddProgress(queue);
}

void QuestLogicDoJob::OnBeginJob(ComponentJobQueueData* queue, SharedJob) {
    AddProgress(queue);
}

void QuestLogicDoJob::AddProgress(const ComponentJobQueueData* queue) {
    const EntityData* row = queue->Entity() ? queue->Entity()->EntityData() : nullptr;
    if (!row || !Obj()) return;
    if (QuestKind == SelectionKind::ByCategory ? row->Category() != Category : row != Obj()->EntityType)
        return;
    ++Obj()->Progress;
    OnProgressUpdate();
    if (Obj()->Progress >= Obj()->Count) Complete();
}

ItemList QuestLogicDoJob::GetBonusReward() {
    return Obj() ? ItemHelper::Convert(RewardPerAction, float(Obj()->Count)) : ItemList();
}

const EntityData* QuestLogicDoJob::ShownType() const {
    if (QuestKind == SelectionKind::ByType) return Obj()->EntityType;
    return Extensions::First(EntityDatabase::instance()->GetByCategory(Category));
}

std::optional<QuestLogic::Line> QuestLogicDoJob::GetObjectivesInfo() {
    if (!Obj()) return std::nullopt;
    const EntityData* type = ShownType();
    std::string target = QuestKind == SelectionKind::ByCategory ? std::string(NameOf(Category))
                         : type                                 ? type->name
                                                                : "null";
    std::string text =
        Language::Get("QuestDoJob_" + std::string(NameOf(Job)), {Extensions::CapitalLocalize(target)});
    return Line(this, text, Obj()->Progress, Obj()->Count, type ? type->icon : nullptr,
                Language::Get(target + "_hint"));
}

void QuestLogicDoJob::Show() {
    if (!Obj()) return;
    if (QuestKind == SelectionKind::ByType) return ShowObject(Obj()->EntityType, true);
    EntityList placed = ::Player::Current()->Entities->GetEntities(Category);
    if (placed.empty()) return ShopWindow::Show(Category);
    ShowObject(placed, false);
}

std::string QuestLogicDoJob::GetObjectivesCorrect() const {
    auto* stage = dynamic_cast<QuestActions*>(Owner ? Owner->Root() : nullptr);
    if (QuestKind != SelectionKind::ByType || !stage) return "";
    if (Entities.empty()) return "Entities are not specified!";
    int questLevel = stage->OwnerQuest->Level;
    std::string faults;
    for (std::size_t i = Entities.size(); i-- > 0;) {
        const EntityData* row = Entities[i];
        if (!row) {
            faults += "Entity at position " + std::to_string(i) + " is not specified!\n";
        } else if (row->GetMinLevel() > questLevel) {
            faults += "Entity " + row->name + " got level " + std::to_string(row->GetMinLevel()) +
                      " while quest got level " + std::to_string(questLevel) + "\n";
        }
    }
    return faults;
}

bool QuestLogicDoJob::IsPlayable() const {
    auto isKnown = [](const EntityData* row) { return row != nullptr; };
    return QuestKind == SelectionKind::ByCategory || Extensions::Contains(Entities, isKnown);
}
