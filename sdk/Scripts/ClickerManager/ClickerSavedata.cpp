#include "sdk/Scripts/ClickerManager/ClickerSavedata.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Time.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/BinaryDate.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

constexpr double checkInterval = 60;

}  // namespace

void ClickerSavedata::ClickInfo::FreeClick() {
    --Clicks;
    NextDecrease += Group->RestoreSpeed.Value() * 60;
}

// ---- Counting ----

const ClickerSavedata::ClickInfo* ClickerSavedata::Find(const ClickerGroup* group) const {
    for (const ClickInfo& record : clicksList) {
        if (record.Group == group) return &record;
    }
    return nullptr;
}

int ClickerSavedata::GetClicks(const ClickerGroup* group) const {
    const ClickInfo* record = Find(group);
    return record ? record->Clicks : 0;
}

void ClickerSavedata::AddClick(ClickerGroup* group) {
    if (!group) return;
    auto record = std::ranges::find(clicksList, group, &ClickInfo::Group);
    if (record != clicksList.end()) {
        record->AddClick();
    } else {
        clicksList.push_back({group, 1, Time::Now() + group->RestoreSpeed.Value() * 60});
    }
}

double ClickerSavedata::GetNextTimeAppear(const ClickerGroup* group) const {
    const ClickInfo* record = Find(group);
    return record ? std::ceil(record->NextDecrease / checkInterval) * checkInterval : -1;
}

void ClickerSavedata::Update() {
    double now = Time::Now();
    if (!Player->IsCurrent() || now - lastCheck < checkInterval) return;
    lastCheck = now;
    for (std::size_t i = clicksList.size(); i-- > 0;) {
        ClickInfo& record = clicksList[i];
        if (record.NextDecrease > now) continue;
        ClickerGroup* group = record.Group;
        if (group->RestoreSpeed.Value() <= 0) record.Clicks = 0;
        while (record.Clicks > 0 && record.NextDecrease <= now) record.FreeClick();
        if (record.Clicks <= 0) clicksList.erase(clicksList.begin() + std::ptrdiff_t(i));
        if (auto manager = ClickerManager::Instance()) manager->ActivateAuto(group);
    }
}

// ---- When clickers appear anew ----

void ClickerSavedata::InitStatics() {
    ::Player::OnBeforeLoad.Add(&Subscribe);
    ::Player::OnLevelUp.Add(&StartAnew);
}

// Once the areas are known.
void ClickerSavedata::Subscribe(::Player*, bool) {
    AreaManager::OnAreasApplied.Remove(&ActivateOnce);
    AreaManager::OnAreasApplied.Add(&ActivateOnce);
}

void ClickerSavedata::ActivateOnce() {
    AreaManager::OnAreasApplied.Remove(&ActivateOnce);
    Activate();
}

void ClickerSavedata::Activate() {
    if (auto manager = ClickerManager::Instance()) manager->Activate();
}

void ClickerSavedata::StartAnew(::Player* player) {
    if (!player->IsCurrent() || !player->Clickers) return;
    player->Clickers->BeforeDeserialize();
    Activate();
}

// ---- Saving ----

JsonObject ClickerSavedata::Serialize() {
    JsonObject section;
    section.Set("t", BinaryDate::Encode(Time::UnixExact()));
    if (Player->IsDateChangedNow()) {
        BeforeDeserialize();
        Activate();
        return section;
    }
    if (clicksList.empty()) return section;
    JsonArray records;
    for (const ClickInfo& record : clicksList) {
        records.Add(JsonObject{{"i", record.Group->Index()}, {"c", record.Clicks}});
    }
    section.Set("c", records);
    return section;
}

void ClickerSavedata::Deserialize(const JsonObject& section) {
    BeforeDeserialize();
    auto manager = ClickerManager::Instance();
    if (Player->IsDateChanged || !manager) return;
    auto minutes = std::int64_t((double(Clocks::time) - Player->LastSave) / 60);
    for (const LooseValue& value : JSONHelper::Get<JsonArray>(section, "c")) {
        JsonObject record = value.AsObject();
        ClickerGroup* group = manager->FindGroup(JSONHelper::Get<int>(record, "i", -1));
        int speed = group ? group->RestoreSpeed.Value() : 0;
        if (speed <= 0) continue;
        // Every absence gives at least one back.
        std::int64_t left = JSONHelper::Get<int>(record, "c") - std::max<std::int64_t>(1, minutes / speed);
        if (left > 0) clicksList.push_back({group, int(left), Time::Now() + speed * 60});
    }
}
