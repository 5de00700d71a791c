#include "sdk/Scripts/Quests/Tasks.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/Hooks.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/_ISerializeableHelpers.h"
#include "sdk/Scripts/User/Player.h"

void Tasks::Fields(FieldVisitor& fields) {
    TaskManagerBasic::Fields(fields);
    fields("QuestWaitTime", QuestWaitTime);
}

EntityBase* Tasks::GetTarget(const SharedQuest& order) const {
    // Best somebody who can be served, and who stands behind no house.
    auto worth = [](const EntityCitizen& citizen) {
        if (!citizen.IsWaitingForQuest()) return 0;
        bool isSeen = citizen.ViewObject && !Map::IsHidden(citizen.ViewObjectWorldPosition());
        return 1 + isSeen + 2 * citizen.CurrentQuest()->ready();
    };
    std::vector<EntityCitizen*> best;
    int highest = 0;
    for (EntityCitizen* citizen : ::Player::Current()->Entities->GetEntities<EntityCitizen>()) {
        if (order && citizen->CurrentQuest() == order) return citizen;
        int value = worth(*citizen);
        if (value > highest) best.clear();
        highest = std::max(highest, value);
        if (value == highest) best.push_back(citizen);
    }
    return Extensions::GetRandom(best);
}

// ---- Wishes of those who aren't saved ----

SharedQuest Tasks::AddRequest(const TaskData* row) {
    auto open = std::ranges::find_if(openWishes, [row](const SharedQuest& wish) {
        // What it asks for may be missing now, and there again the next time.
        return row && wish->OwnerID == row->id && !wish->tasks.empty();
    });
    if (open == openWishes.end()) return TaskManagerBasic::AddRequest(row);
    SharedQuest wish = *open;
    openWishes.erase(open);
    AddQuest(wish);
    return wish;
}

JsonObject Tasks::Serialize() {
    std::vector<SharedQuest> wishes = openWishes;
    for (const EntityCitizen* citizen : Player->Entities->GetEntities<EntityCitizen>()) {
        const SharedQuest& wish = citizen->CurrentQuest();
        // Those written by hand are handed out again anyway.
        if (citizen->IsTemporary && Extensions::Contains(ActiveQuests, wish) &&
            wish->complex() != QuestComplexity::Premade)
            wishes.push_back(wish);
    }
    JsonObject section = TaskManagerBasic::Serialize();
    section.Set("wishes", _ISerializeableHelpers::Serialize(wishes));
    return section;
}

void Tasks::Deserialize(const JsonObject& section) {
    TaskManagerBasic::Deserialize(section);
    openWishes.clear();
    for (const LooseValue& record : JSONHelper::Get<JsonArray>(section, "wishes")) {
        // A damaged one is no reason to refuse the town.
        Hooks::Guard("Reading a wish", this, [&] {
            auto wish = std::make_shared<QuestInfo>();
            wish->Deserialize(record.AsObject());
            // A lesson's own belongs to no row, so that nobody would take it up.
            if (wish->OwnerID >= 0) openWishes.push_back(wish);
        });
    }
}
