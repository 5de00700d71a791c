#include "sdk/Scripts/ClickerManager/ClickerGroup.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/content/Content.h"
#include "sdk/Examples/Database/Quests/QuestData.h"
#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"
#include "sdk/Scripts/User/Player.h"

void ClickerGroup::Fields(FieldVisitor& fields) {
    DataAsset::Fields(fields);
    fields("index", index)("MaxCount", MaxCount)("UnlockLevel", UnlockLevel);
    fields("NeedUnlockArea", NeedUnlockArea)("QuestRequired", QuestRequired);
    fields("CollectCount", CollectCount)("RestoreSpeed", RestoreSpeed);
}

void ClickerGroup::AfterLoad() {
    DataAsset::AfterLoad();
    if (index <= 0) Content::Fault(*this, "a group of clickers needs an index above 0");
    for (ClickerGroup* other : Content::All<ClickerGroup>()) {
        if (other == this) break;
        if (other->index == index) Content::Fault(*this, "the index is taken by " + other->name);
    }
}

int ClickerGroup::AvailableCount() const {
    int today = Player::Current()->Clickers->GetClicks(this);
    int most = std::min(MaxCount, CollectCount.Value() - today);
    return std::max(0, most - Usages);
}

void ClickerGroup::RefreshTables() {
    CollectCount.Refresh(UnlockLevel);
    RestoreSpeed.Refresh(UnlockLevel);
}
