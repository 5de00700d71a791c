#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"

void QuestActionsOrder::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("OwnerQuest", OwnerQuest)("Acts", Acts);
}

void QuestActionsOrder::Adopt(const QuestData* quest) {
    OwnerQuest = quest;
    for (const Ref<QuestActions>& act : Acts) act->Adopt(quest);
}

void QuestActionsOrder::Begin() {
    if (active) return;
    active = Extensions::Get(Acts, stage);
    if (!active) return Stop();
    // The steps of later stages count from the quest's begin, too.
    for (const Ref<QuestActions>& act : Acts) act->Orders = this;
    Ref<QuestActions> begun = active;
    Extensions::Tell(onGlobalActionBegin, GetObject()->name, stage, begun->GetObject()->name);
    begun->OnStopEvent.Add(this, &QuestActionsOrder::OnStageStopped);
    begun->Begin();
    // It may be over already, and another one under way.
    if (active == begun) Extensions::Tell(OnStartEvent, begun);
}

void QuestActionsOrder::OnStageStopped(ITutorialStageController* controller) {
    controller->OnStopEvent.Remove(this, &QuestActionsOrder::OnStageStopped);
    if (active) Extensions::Tell(onGlobalActionEnd, GetObject()->name, stage, active->GetObject()->name);
    active = nullptr;
    ++stage;
    Begin();
}

void QuestActionsOrder::Stop() {
    isLoaded = false;
    if (active) {
        active->OnStopEvent.Remove(this, &QuestActionsOrder::OnStageStopped);
        active->Stop();
    }
    Extensions::Tell(onGlobalActionEnd, GetObject()->name, active ? stage : 0,
                     active ? active->GetObject()->name : "");
    stage = 0;
    active = nullptr;
    Extensions::Tell(OnStopEvent);
}

void QuestActionsOrder::Destroy() {
    isBrokenOff = true;
    OnStopEvent.Clear();
    Stop();
    ::Destroy(GetObject());
}

JsonObject QuestActionsOrder::Serialize() {
    if (!active) return nullptr;
    JsonObject record{{"s", stage}};
    if (IsComplete) record.Set("cmp", true);
    JsonArray stages;
    for (const Ref<QuestActions>& act : Acts) stages.Add(act->Serialize());
    record.Set("da", stages);
    return record;
}

void QuestActionsOrder::Deserialize(const JsonObject& record) {
    isLoaded = bool(record);
    stage = JSONHelper::Get(record, "s", 0);
    IsComplete = JSONHelper::Get(record, "cmp", false);
    auto stages = JSONHelper::Get<JsonArray>(record, "da");
    for (int i = 0; i < int(Acts.size()); ++i) {
        JsonObject act = i < stages.Count() ? stages[i].AsObject() : JsonObject(nullptr);
        // A record of the current stage alone.
        if (!stages && i == stage) act = JSONHelper::Get<JsonObject>(record, "d");
        Acts[std::size_t(i)]->Deserialize(act);
    }
    QuestActions* current = Extensions::Get(Acts, stage);
    if (current) current->IsSettled = IsComplete && current->RewardAction();
}
