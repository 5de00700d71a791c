#include "game/Tovrana/FriendReward.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/scene/Scene.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

namespace {

// It changes when the player's day does.
std::int64_t Today() {
    return (Clocks::time - Player::DateChangeHour * 3600) / 86'400;
}

}  // namespace

void FriendReward::ItemPack::Fields(FieldVisitor& fields) {
    fields("Rewards", Rewards);
}

void FriendReward::Fields(FieldVisitor& fields) {
    PlayerStored::Fields(fields);
    fields("RewardTemplate", RewardTemplate)("Packs", Packs)("CoinLimit", CoinLimit);
}

void FriendReward::OnWake() {
    // Friends' own parts give nothing.
    if (!Player->IsCurrent()) return;
    MapObject::OnAllCollidersActivated.Add(this, &FriendReward::Place);
    ::Player::OnActiveChanged.Add(this, &FriendReward::Remove);
}

// ---- Today ----

void FriendReward::BeginDay() {
    if (day == Today()) return;
    day = Today();
    coinCollected = 0;
    collectInfo.clear();
}

JsonObject FriendReward::Serialize() {
    BeginDay();
    if (collectInfo.empty()) return nullptr;
    JsonArray taken;
    for (const std::string& id : collectInfo) taken.Add(JsonObject{{"id", id}});
    return {{"l", taken}, {"c", coinCollected}, {"d", day}};
}

void FriendReward::Deserialize(const JsonObject& section) {
    collectInfo.clear();
    coinCollected = 0;
    day = Today();
    // The player's own date stands still during a visit. Older saves have no other.
    if (JSONHelper::Get(section, "d", Player->IsDateChanged ? 0 : day) != day) return;
    for (const LooseValue& taken : JSONHelper::Get<JsonArray>(section, "l")) {
        collectInfo.push_back(JSONHelper::Get(taken.AsObject(), "id", ""));
    }
    coinCollected = JSONHelper::Get(section, "c", 0);
}

bool FriendReward::CanCollectReward(const std::string& id) const {
    return !id.empty() && !Extensions::Contains(collectInfo, id);
}

// ---- In a friend's town ----

void FriendReward::Place() {
    ::Player* host = ::Player::Active();
    if (existing || !RewardTemplate || Packs.empty() || host->IsCurrent() ||
        !CanCollectReward(host->UserId())) {
        return;
    }
    // Where the player sees it at once.
    const GraphNode* place =
        PathGrid::Active()->Nearest(GameCamera::instance()->GetPivot(), [](const GraphNode& node) {
            return !node.mapObject && node.SafetyZones.empty() && node.Tag() == GroundTag::Plain &&
                   node.Walkable() && AreaManager::GetAvailable(node.area) && !Map::IsHidden(node.position);
        });
    if (!place) return;
    existing = RewardTemplate->Copy();
    Scenes::Active()->Add(existing);
    existing->SetPosition(place->position);
}

void FriendReward::Remove(::Player*) {
    if (existing) Destroy(existing);
    existing = nullptr;
}

void FriendReward::Collect() {
    BeginDay();
    ::Player* host = ::Player::Active();
    if (Packs.empty() || !CanCollectReward(host->UserId())) return;
    int limit = CoinLimit.EvaluateToInt({{"L", host->level()}});
    ItemList items;
    const ItemPack drawn = Extensions::GetRandom(Packs);
    for (const SharedItem& authored : drawn.Rewards) {
        SharedItem item = authored->Clone();
        if (item->id() == Item::CoinID()) {
            item->Count = std::clamp(limit - coinCollected, 0, item->Count);
            coinCollected += item->Count;
        }
        if (item->Count > 0) items.push_back(item);
    }
    collectInfo.push_back(host->UserId());
    ::Player::Current()->Items->AddItems(items, existing, StatisticTag::FRIEND_REWARD, ProcessMethod::NoCheck,
                                         DisplayType::Drop);
}
