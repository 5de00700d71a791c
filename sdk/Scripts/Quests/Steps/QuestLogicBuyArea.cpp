#include "sdk/Scripts/Quests/Steps/QuestLogicBuyArea.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Bubbles/Icons.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void QuestLogicBuyArea::Fields(FieldVisitor& fields) {
    QuestLogic::Fields(fields);
    fields("Kind", Kind)("AreaIndex", AreaIndex)("RewardPerCoin", RewardPerCoin);
}

Area* QuestLogicBuyArea::Target() const {
    return AreaManager::GetArea(AreaIndex);
}

void QuestLogicBuyArea::SetTarget(const Area* area) {
    AreaIndex = area ? area->Index() : -1;
}

void QuestLogicBuyArea::InitObjectives(bool forced) {
    if (Kind != SelectionKind::Auto || IsLoaded || !AreaManager::instance()) return;
    if (std::exchange(isSelected, true) && !forced) return;
    const Area* cheapest = nullptr;
    for (const Ref<Area>& area : AreaManager::instance()->AllAreas()) {
        bool isForSale = area->Mode != Area::AreaMode::Blocker;
        if (!isForSale || area->Unlocked() || area->Level >= ::Player::Current()->level()) continue;
        if (!cheapest || area->BasicPrice() < cheapest->BasicPrice()) cheapest = area;
    }
    SetTarget(cheapest);
}

void QuestLogicBuyArea::OnQuestBegin() {
    QuestLogic::OnQuestBegin();
    Area::OnGlobalUnlocked.Add(this, &QuestLogicBuyArea::CheckUnlocked);
}

void QuestLogicBuyArea::OnEnd() {
    Area::OnGlobalUnlocked.Remove(this, &QuestLogicBuyArea::CheckUnlocked);
}

void QuestLogicBuyArea::OnStart() {
    if (CheckComplete()) Complete();
}

bool QuestLogicBuyArea::CheckComplete() const {
    return ::Player::Active() == ::Player::Current() && Target() && Target()->Unlocked();
}

void QuestLogicBuyArea::CheckUnlocked(Area* area, bool isUnlocked) {
    if (!isUnlocked || area != Target()) return;
    OnProgressUpdate();
    Complete();
}

std::optional<QuestLogic::Line> QuestLogicBuyArea::GetObjectivesInfo() {
    std::string name = Target() ? Extensions::CapitalLocalize(Target()->GetObject()->name) : "???";
    return Line(this, Language::Get("QuestBuyArea") + ": " + name, CheckComplete(),
                Extensions::GetSprite(Icons::area), Language::Get("QuestBuyArea_hint"));
}

void QuestLogicBuyArea::Show() {
    if (Target()) ShowObject(Target()->GetObject());
}

ItemList QuestLogicBuyArea::GetBonusReward() {
    if (RewardPerCoin.empty() || !Target()) return {};
    return ItemHelper::Convert(RewardPerCoin, float(Target()->BasicPrice()));
}

JsonObject QuestLogicBuyArea::Serialize() {
    JsonObject record = QuestLogic::Serialize();
    if (Kind == SelectionKind::Auto) record.Set("i", AreaIndex);
    return record;
}

void QuestLogicBuyArea::Deserialize(const JsonObject& record) {
    QuestLogic::Deserialize(record);
    if (Kind == SelectionKind::Auto) AreaIndex = JSONHelper::Get(record, "i", -1);
}
