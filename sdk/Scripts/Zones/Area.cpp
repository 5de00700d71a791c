#include "sdk/Scripts/Zones/Area.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Highlighting/AreaHighlight.h"
#include "sdk/Scripts/Items/EffectBatch.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapSimple.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void Area::InitStatics() {
    OnGlobalUnlocked.Add(&Area::ReenableEntities);
}

void Area::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("index", index)("Mode", Mode)("UnlockedByDefault", UnlockedByDefault)("Level", Level);
    fields("Population", Population)("price", price)("reward", reward)("unlockTime", unlockTime);
    fields("EnabledForClick", EnabledForClick)("Size", Size);
}

// ---- Terms ----

ItemList Area::Price() const {
    return AreaManager::Controller()->GetAreaPrice(this, price);
}

ItemList Area::Reward() const {
    return AreaManager::Controller()->GetAreaReward(this, reward);
}

int Area::UnlockTime() const {
    return unlockTimeCached > 0 ? unlockTimeCached
                                : AreaManager::Controller()->GetAreaUnlockTime(this, unlockTime);
}

int Area::BasicPrice() const {
    std::int64_t sum = 0;
    for (const SharedItem& item : Price()) sum += item->Worth();
    return LimitToInt(sum);
}

bool Area::HaveError() const {
    return !AreaManager::Controller()->GetAreaUnlockable(this);
}

// ---- Where it lies ----

Bounds Area::ZoneBorder() const {
    return {GetObject()->Position(), Size};
}

bool Area::IsInside(const Vector3& point) const {
    Vector3 way = point - GetObject()->Position();
    return std::abs(way.x) <= Size.x / 2 && std::abs(way.z) <= Size.z / 2;
}

bool Area::IsInside(const Bounds& box) const {
    Vector3 way = box.center - GetObject()->Position();
    Vector3 reach = (Size + box.Size() - Vector3(0.05f, 0, 0.05f)) / 2;
    return std::abs(way.x) <= reach.x && std::abs(way.z) <= reach.z;
}

std::vector<Area*> Area::Neighbours() const {
    std::vector<Area*> found;
    // A blocker has none, or a tap could buy it.
    if (Mode == AreaMode::Blocker) return found;
    // Boxes end a little before their last cells do.
    Bounds reach(GetObject()->Position(), Size + Vector3(0.5f, 0, 0.5f));
    for (const Ref<Area>& other : AreaManager::instance()->AllAreas()) {
        if (other == this || other->Mode == AreaMode::Blocker || !other->IsInside(reach)) continue;
        Vector3 way = other->GetObject()->Position() - GetObject()->Position();
        // Not by a corner alone.
        bool isBesideX = std::abs(way.z) < (Size.z + other->Size.z) / 2 - 0.5f;
        bool isBesideZ = std::abs(way.x) < (Size.x + other->Size.x) / 2 - 0.5f;
        if (isBesideX || isBesideZ) found.push_back(other);
    }
    return found;
}

bool Area::EnabledForOpen() const {
    return !isUnlocked && std::ranges::any_of(Neighbours(), &Area::Unlocked);
}

std::vector<std::uint16_t> Area::OwnedEntities() const {
    std::vector<std::uint16_t> owned;
    for (const EntityDefaultRecord& record : EntitiesController::Defaults()) {
        if (IsInside(record.Position)) owned.push_back(record.ID);
    }
    return owned;
}

Area* Area::GetDefaultArea(std::uint16_t entity) {
    std::optional<Vector3> place = EntitiesController::GetDefaultPosition(entity);
    return place ? AreaManager::FindArea(*place) : nullptr;
}

// ---- Buying and opening ----

bool Area::DoUnlock() {
    if (isUnlocked) return false;
    if (unlockFinishTime <= 0) {
        Payment::PayFor(
            Price(), StatisticTag::SLOTBUY,
            [area = Ref<Area>(this)] {
                // It may have been bought while the player decided.
                if (!area || area->isUnlocked || area->unlockFinishTime > 0) return false;
                area->StartUnlock();
                return true;
            },
            AreaManager::instance()->GetObject());
        return true;
    }
    if (Clocks::time < unlockFinishTime) return false;
    Open();
    if (isUnlocked) ClickerObjectBase::PlayPuff(GetObject()->Position());
    TakeReward();
    return true;
}

void Area::StartUnlock() {
    unlockTimeCached = UnlockTime();
    if (unlockTimeCached >= 1) return SetUnlockFinishTime(Clocks::time + unlockTimeCached);
    Open();
    TakeReward();
}

void Area::Open() {
    SetUnlockFinishTime(0);
    unlockTimeCached = 0;
    Set(true, true);
    ToggleHighlight(false);
}

void Area::SetUnlockFinishTime(std::int64_t value) {
    unlockFinishTime = value;
    timer.Stop();
    if (Clocks::time >= value) return;
    Extensions::Tell(OnTimerBegin, this);
    timer = StartRoutine(AreaManager::instance(), Timer());
}

Routine Area::Timer() {
    const std::int64_t length = unlockFinishTime - Clocks::time;
    co_await NextFrame();
    while (Clocks::time < unlockFinishTime) {
        co_await Seconds(1);
        unlockFinishTime = Clocks::Limited(unlockFinishTime, length);
    }
    OnTimerEnd(this);
}

void Area::SpeedUp() {
    if (unlockFinishTime <= Clocks::time) return;
    AreaManager* manager = AreaManager::instance();
    int gems = manager->IsFirstArea() ? 0 : GamePricing::SpeedUpPrice(unlockFinishTime);
    PlayerItems& items = *Player::Current()->Items;
    if (gems > 0 &&
        !items.RemoveItem(Item::GemId(), gems, manager->GetObject(), StatisticTag::RECIPE_SPEEDUP)) {
        UIBank::ShowPage(Item::GemId(), StatisticTag::RECIPE_SPEEDUP);
        return;
    }
    SetUnlockFinishTime(Clocks::time);
    OnTimerEnd(this);
}

void Area::TakeReward() {
    PlayerItems& items = *Player::Current()->Items;
    EffectBatch effects;
    items.AddItems(Reward(), AreaManager::instance()->GetObject(), StatisticTag::SLOTBUY,
                   ProcessMethod::NoCheck);
    items.EffectDelayExecute(effects.End(), GetObject());
}

// ---- What follows from being open ----

void Area::Set(bool unlocked, bool applyColliders) {
    isUnlocked = unlocked;
    if (nodes.empty()) {
        nodes = Map::GetNodes(ZoneBorder());
        for (GraphNode* node : nodes) node->area = index;
        if (MapSimple::instance()) MapSimple::instance()->AreaSet(ZoneBorder(), index);
    }
    if (applyColliders) Apply(true);
}

void Area::Apply(bool recursive) {
    ApplyUnlockStatus();
    if (!recursive) return;
    for (Area* neighbour : Neighbours()) neighbour->ApplyUnlockStatus();
}

void Area::ApplyUnlockStatus() {
    isClickable = EnabledForOpen() || (!isUnlocked && EnabledForClick);
    GetObject()->SetActive(isClickable);
    AreaManager::instance()->ListUnlocked(this);
    // Open land still owes its reward.
    Extensions::Tell(OnUnlocked, isUnlocked);
    Extensions::Tell(OnGlobalUnlocked, this, isUnlocked);
}

void Area::ToggleHighlight(bool show) {
    AreaHighlight* highlight = AreaHighlight::instance();
    if (!highlight) return;
    if (show) {
        highlight->ShowHighlight(this);
    } else {
        highlight->HideHighlight();
    }
}

void Area::ReenableEntities(Area* area, bool unlocked) {
    Ref<Player> player = Player::Active();
    if (!player || !player->Entities) return;
    for (std::uint16_t id : area->OwnedEntities()) {
        Ref<EntityBase> entity = player->Entities->GetEntityByID(id);
        auto map = entity ? entity->GetData<ComponentMapObjectData>() : nullptr;
        if (!map) continue;
        map->IsClickableSet(area, unlocked, 1);
        if (area->Mode == AreaMode::Frozen) map->SetIsDraggable(false);
    }
}

// ---- Saves ----

JsonObject Area::Serialize() const {
    if (UnlockedByDefault || (!isUnlocked && unlockFinishTime <= 0)) return nullptr;
    JsonObject record{{"i", index}};
    if (unlockFinishTime > 0) {
        record.Set("t", unlockFinishTime);
        record.Set("tc", unlockTimeCached);
    }
    return record;
}

void Area::BeforeDeserialize() {
    unlockFinishTime = 0;
    timer.Stop();
    unlockTimeCached = 0;
    Set(UnlockedByDefault, false);
}

bool Area::Deserialize(const LooseValue& record) {
    // A bare number is an open area.
    JsonObject object = record.AsObject();
    int number = object ? JSONHelper::Get(object, "i", -1) : Extensions::Cast<int>(record, -1);
    std::int64_t finish = object ? JSONHelper::Get<std::int64_t>(object, "t", 0) : 0;
    Area* area = AreaManager::GetArea(number);
    if (!area) return number < 0;
    if (area->UnlockedByDefault || area->Mode == AreaMode::Blocker) return true;
    if (finish > 0) {
        int length = std::max(JSONHelper::Get(object, "tc", 0), area->UnlockTime());
        area->SetUnlockFinishTime(Clocks::Limited(finish, length));
    } else {
        area->Set(true, false);
    }
    return true;
}
