#include "game/Scripts/HouseFence/HouseFenceBuilder.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/HouseFence/FenceView.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleButton.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityHelper.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UIConfirmAction.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

// Who has a fence. Where its pieces stand is worked out in FenceLayout.cpp.

namespace {

constexpr const char* sectionKey = "fence";
constexpr float liftedHeight = 0.64f;
const Vector3 buttonOffset(2, 2, 2);

}  // namespace

void HouseFence::Fields(FieldVisitor& fields) {
    fields("HouseId", HouseId)("FenceID", FenceID);
}

void HouseFenceBuilder::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("DeleteButton", DeleteButton)("InitFences", InitFences);
}

void HouseFenceBuilder::OnWake() {
    instance.TakeLatest(this);
    EntityBase::OnEntityCreate.Add(this, &HouseFenceBuilder::EntityCreated);
    EntityBase::OnEntityDestroy.Add(this, &HouseFenceBuilder::EntityDestroyed);
    PlayerData::SerializationSubscribe<JsonObject>(sectionKey, this, &HouseFenceBuilder::Serialize,
                                                   &HouseFenceBuilder::Deserialize);
}

// ---- Fences ----

void HouseFenceBuilder::Append(SharedFence fence) {
    fence->Order = ++lastOrder;
    fences.push_back(std::move(fence));
}

void HouseFenceBuilder::AddFence(const EntityData* type, std::uint16_t houseId) {
    SharedFence old = GetFenceByHouseID(houseId);
    bool isAwaited = old && !EntityDatabase::instance()->Item(old->FenceID);
    // Nobody could see that the house has one.
    if (isAwaited) Player::Current()->Entities->AddRowInStorage(old->FenceID);
    if (isAwaited || FenceExists(houseId)) DeleteFence(houseId);
    auto fence = std::make_shared<HouseFence>(houseId, type->id);
    Append(fence);
    BuildFence(*fence);
}

void HouseFenceBuilder::DeleteFence(std::uint16_t houseId) {
    SelectedFence = GetFenceByHouseID(houseId);
    DeleteFence();
}

int HouseFenceBuilder::TakeDown(std::uint16_t houseId) {
    SharedFence fence = GetFenceByHouseID(houseId);
    if (!fence) return -1;
    DeleteFence(houseId);
    return fence->FenceID;
}

void HouseFenceBuilder::HandOver(std::uint16_t siteId, std::uint16_t houseId) {
    for (const SharedFence& fence : fences) {
        if (fence->HouseId == siteId) fence->HouseId = houseId;
    }
    ReBuild(houseId);
}

void HouseFenceBuilder::DeleteFence() {
    SelectionHighlight::Hide();
    if (!SelectedFence) return;
    RemoveTiles(*SelectedFence);
    std::erase(fences, SelectedFence);
    DeselectFence();
}

void HouseFenceBuilder::RemoveTiles(HouseFence& fence) {
    for (FenceTile& tile : fence.FenceTiles) {
        auto others = tilesOn.find(tile.Node);
        std::erase(others->second, &tile);
        if (others->second.empty()) tilesOn.erase(others);
        if (tile.View) tile.View->Tile = nullptr;
        Destroy(tile.go);
    }
    fence.FenceTiles.clear();
}

void HouseFenceBuilder::ReBuild(int houseId) {
    for (const SharedFence& fence : fences) {
        if (houseId != -1 && fence->HouseId != houseId) continue;
        RemoveTiles(*fence);
        BuildFence(*fence);
        currentPosition = {};
    }
}

// ---- Questions ----

bool HouseFenceBuilder::FenceExists(std::uint16_t houseId, int type) const {
    return std::ranges::any_of(fences, [=](const SharedFence& fence) {
        return fence->HouseId == houseId && (type == -1 || fence->FenceID == type) &&
               !fence->FenceTiles.empty();
    });
}

SharedFence HouseFenceBuilder::GetFenceByHouseID(std::uint16_t houseId) const {
    auto found = std::ranges::find(fences, houseId, &HouseFence::HouseId);
    return found == fences.end() ? nullptr : *found;
}

SharedFence HouseFenceBuilder::GetHouseFenceByTile(const FenceView* view) const {
    if (!view || !view->Tile) return nullptr;
    return *std::ranges::find(fences, view->Tile->Fence, &SharedFence::get);
}

SharedItem HouseFenceBuilder::GetFencePrice(int houseId) const {
    SharedFence fence = GetFenceByHouseID(std::uint16_t(houseId));
    if (!fence || fence->FenceID == -1) return nullptr;
    return EntityHelper::Price(EntityDatabase::instance()->Item(fence->FenceID));
}

float HouseFenceBuilder::GetCoinBonus(std::uint16_t houseId) const {
    SharedFence fence = GetFenceByHouseID(houseId);
    if (!fence) return 0;
    const EntityData* row = EntityDatabase::instance()->Item(fence->FenceID);
    return float(FilterValues::GetValue<std::int16_t>(row, "coins")) / 100;
}

bool HouseFenceBuilder::CheckNodeHasFence(const GraphNode* node, std::uint16_t& houseId) const {
    auto tiles = tilesOn.find(node);
    if (tiles == tilesOn.end()) return false;
    auto byFence = [](const FenceTile* tile) { return tile->Fence->Order; };
    houseId = (*std::ranges::min_element(tiles->second, {}, byFence))->Fence->HouseId;
    return true;
}

bool HouseFenceBuilder::CheckCrossFence(const MapObject* object) const {
    Map::Nodes nodes = Map::GetNodes(object->BoundingBoxCeiled());
    std::size_t fenced = 0;
    std::uint16_t lastHouse = 0;
    for (const GraphNode* node : nodes) {
        if (CheckNodeHasFence(node, lastHouse)) {
            ++fenced;
        } else if (const MapObject* house = node->GetMapObjectBySafetyNode()) {
            fenced += house->Entity()->ID() == lastHouse;
        }
    }
    return fenced != 0 && fenced != nodes.size();
}

void HouseFenceBuilder::DragFence(std::uint16_t houseId) {
    SharedFence fence = GetFenceByHouseID(houseId);
    auto house = Player::Current()->Entities->GetEntityByID(houseId);
    if (!fence || !house) return;
    Vector3 prevPosition = std::exchange(currentPosition, house->ViewObjectPosition());
    bool isFirst = prevPosition.SquaredLength() < 1e-10f;
    Vector3 step = isFirst ? Vector3(0, liftedHeight, 0) : currentPosition - prevPosition;
    for (const FenceTile& tile : fence->FenceTiles) tile.go->SetPosition(tile.go->Position() + step);
}

// ---- Houses come and go ----

void HouseFenceBuilder::EntityCreated(EntityBase* entity) {
    // Identities are used again, but one that is read from a save is still the old house.
    if (entity->IsDefault() || !entity->GetPlayer()->Loaded()) return;
    while (GetFenceByHouseID(entity->ID())) DeleteFence(entity->ID());
}

void HouseFenceBuilder::EntityDestroyed(EntityBase* entity, bool isClearing) {
    if (isClearing || entity->GetPlayer() != Player::Active()) return;
    for (const SharedFence& fence : fences) {
        if (fence->HouseId != entity->ID()) continue;
        if (fence == SelectedFence) DeselectFence();
        RemoveTiles(*fence);
    }
}

// ---- Taps ----

void HouseFenceBuilder::OnClick(const FenceView* view) {
    SharedFence fence = GetHouseFenceByTile(view);
    if (!fence) {
        if (!GUIManager::IsWindowOpened<UIConfirmAction>()) DeselectFence();
        return;
    }
    Bounds ground(fence->FenceTiles.front().go->Position(), {});
    for (const FenceTile& tile : fence->FenceTiles) ground.Include(tile.go->Position());
    ground.center.y = fence->FenceTiles.front().go->Position().y;
    SelectionHighlight::ShowHighlight(ground.center, {ground.Size().x + 1, ground.Size().z + 1});
    SelectedFence = fence;
    if (!DeleteButton) return;
    auto button = dynamic_cast<BubbleButton*>(DeleteButton->bubbles.front().Get());
    button->onClick = [this] { AskToDelete(); };
    DeleteButton->GetObject()->SetPosition(ground.center + buttonOffset);
    DeleteButton->GetObject()->SetActive(true);
}

// The bin would lie over what was tapped.
void HouseFenceBuilder::OnMapClick(SceneObject* tapped) {
    if (DeleteButton && tapped && !tapped->IsChildOf(DeleteButton->GetObject())) DeselectFence();
}

void HouseFenceBuilder::AskToDelete() {
    auto* window = GUIManager::OpenWindow<UIConfirmAction>();
    if (!window || !window->IsOpened()) return;
    window->Init([own = Ref(this)] { own->DeleteFence(); }, {}, DeleteTag);
    DeleteButton->GetObject()->SetActive(false);
}

void HouseFenceBuilder::DeselectFence() {
    SelectedFence = nullptr;
    if (DeleteButton) DeleteButton->GetObject()->SetActive(false);
}

// ---- Saves ----

JsonObject HouseFenceBuilder::Serialize(Player*) const {
    JsonArray saved;
    for (const SharedFence& fence : fences) {
        saved.Add(JsonObject{{"eId", fence->FenceID}, {"houseID", fence->HouseId}});
    }
    return {{"fence", saved}};
}

void HouseFenceBuilder::Deserialize(Player*, const JsonObject& data) {
    Clear();
    if (JsonArray saved = JSONHelper::Get<JsonArray>(data, "fence")) {
        for (const LooseValue& value : saved) {
            JsonObject record = value.AsObject();
            Append(std::make_shared<HouseFence>(JSONHelper::Get<std::uint16_t>(record, "houseID", 0),
                                                JSONHelper::Get(record, "eId", 0)));
        }
    } else {
        for (const HouseFence& fence : InitFences) Append(std::make_shared<HouseFence>(fence));
    }
    UnSuscribe();
    Suscribe();
}

void HouseFenceBuilder::Clear() {
    DeselectFence();
    for (const SharedFence& fence : fences) RemoveTiles(*fence);
    fences.clear();
}

// A friend's fences are known, but never built.
void HouseFenceBuilder::Suscribe() {
    if (!Player::Active()->IsCurrent()) return;
    MapObject::OnAllCollidersActivated.Add(this, &HouseFenceBuilder::InitReBuild);
    GameCamera::OnEmptyClick.Add(this, &HouseFenceBuilder::OnEmptyClick);
    GameCamera::OnClick.Add(this, &HouseFenceBuilder::OnMapClick);
}

void HouseFenceBuilder::UnSuscribe() {
    MapObject::OnAllCollidersActivated.Remove(this, &HouseFenceBuilder::InitReBuild);
    GameCamera::OnEmptyClick.Remove(this, &HouseFenceBuilder::OnEmptyClick);
    GameCamera::OnClick.Remove(this, &HouseFenceBuilder::OnMapClick);
}

void HouseFenceBuilder::InitReBuild() {
    ReBuild(-1);
    // What was on its way in a town that was left again may end before the houses are in sight.
    bool isEachInSight = std::ranges::none_of(fences, [](const SharedFence& fence) {
        auto house = Player::Current()->Entities->GetEntityByID(fence->HouseId);
        return house && !house->ViewObject;
    });
    if (isEachInSight) MapObject::OnAllCollidersActivated.Remove(this, &HouseFenceBuilder::InitReBuild);
}
