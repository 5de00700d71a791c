#include "sdk/Examples/Database/Quests/QuestData.h"

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerExperience.h"

void QuestData::Fields(FieldVisitor& fields) {
    DatabaseEntry::Fields(fields);
    fields("Category", Category)("Title", Title)("Description", Description)("GiverPrefab", GiverPrefab);
    fields("Level", Level)("RequiredQuests", RequiredQuests)("Reward", Reward)("UsePending", UsePending);
    fields("LevelBinding", LevelBinding)("holder", holder)("order", order);
}

void QuestData::AfterLoad() {
    DatabaseEntry::AfterLoad();
    if (!order) return Content::Fault(*this, "The quest has no order of stages");
    order->Adopt(this);
    bool isPlayable = true;
    for (const Ref<QuestActions>& stage : Stages()) {
        stage->RefreshLinks();
        for (const Ref<QuestLogic>& step : stage->logic) {
            std::string missing = step->GetObjectivesCorrect();
            if (!missing.empty()) Content::Fault(*this, step->GetClass().name + ": " + missing);
            isPlayable = isPlayable && step->IsPlayable();
        }
    }
    if (!isPlayable) order = nullptr;
}

const std::vector<Ref<QuestActions>>& QuestData::Stages() const {
    return order->Acts;
}

QuestActions* QuestData::GetStage(int position) const {
    return Extensions::Get(Stages(), position);
}

ItemList QuestData::GetReward() const {
    ItemList items = PlayerItems::SumUp(Reward);
    for (const SharedItem& item : items) {
        if (item->id() != ItemDatabase::instance()->expId() || item->Count > 0) continue;
        item->Count = std::max(0, _PlayerExperience::ExpNeedToLevel(Player::Current()));
    }
    return items;
}

std::string QuestData::GetCategoryKey() const {
    return std::string(NameOf(Category));
}
