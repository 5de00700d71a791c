#include "sdk/Scripts/Map/ComponentMapObjectData.h"

#include <algorithm>

#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// More than any building has, in cells.
constexpr float largestSize = 100;

}  // namespace

void ComponentMapObjectData::OnInit() {
    ObjectType = Settings()->ObjectType;
    AreaMethod = Settings()->AreaMethod;
    UseSafety = Settings()->UseSafety;
    Storeable = Settings()->Storeable;
    if (Entity()->IsDefault())
        isFlipped = isFlippedDefault = EntitiesController::GetOriginalFlipped(Entity()->ID());
}

void ComponentMapObjectData::OnViewEnable(EntityView* view) {
    ComponentDataCore::OnViewEnable(view);
    mapObject = view->GetObject()->GetComponentInChildren<MapObject>(true);
    mapObject->SetData(this);
    mapObject->NodeIsAvailable = isNodeAvailable ? isNodeAvailable : Settings()->GetDragLogic();
    mapObject->Init();
    mapObject->Draggable = isDraggable;
    IsClickableUpdate();
    mapObject->SetFlipped(isFlipped);
}

void ComponentMapObjectData::OnViewDisable() {
    ComponentDataCore::OnViewDisable();
    mapObject = nullptr;
}

// ---- Size and place ----

Vector3 ComponentMapObjectData::MapSize() const {
    return Extensions::FlipXZ(CustomMapSize.value_or(Settings()->Size), isFlipped);
}

void ComponentMapObjectData::SetMapSize(const Vector3& size) {
    CustomMapSize = size == Settings()->Size ? std::nullopt : std::optional(size);
}

void ComponentMapObjectData::SetIsNodeAvailable(MapObject::NodeTest test) {
    isNodeAvailable = std::move(test);
    if (mapObject) mapObject->NodeIsAvailable = isNodeAvailable;
}

void ComponentMapObjectData::SetFlipped(bool value, bool applyToMap) {
    isFlipped = value;
    if (mapObject) mapObject->SetFlipped(value, applyToMap);
}

void ComponentMapObjectData::SetIsDraggable(bool value) {
    isDraggable = value;
    if (mapObject) mapObject->Draggable = value;
}

Vector3 ComponentMapObjectData::EntrancePosition(const Vector3& position, const Vector3& entrance,
                                                 bool isFlipped) {
    return position + Extensions::FlipXZ(entrance, isFlipped);
}
Vector3 ComponentMapObjectData::EntrancePosition() const {
    return EntrancePosition(Entity()->ViewObjectPosition(), Settings()->EntrancePosition, isFlipped);
}
Vector3 ComponentMapObjectData::PreEntrancePosition() const {
    return EntrancePosition(Entity()->ViewObjectPosition(), Settings()->PreEntrancePosition, isFlipped);
}

// ---- Votes ----

void ComponentMapObjectData::IsClickableSet(const Object* blocker, bool isAllowed, std::uint8_t priority) {
    auto own = std::ranges::find(votes, blocker, [](const Vote& vote) { return vote.blocker.Get(); });
    if (own == votes.end()) {
        votes.push_back({blocker, isAllowed, priority});
    } else {
        *own = {blocker, isAllowed, priority};
    }
    IsClickableUpdate();
}

void ComponentMapObjectData::IsClickableReset(const Object* blocker) {
    std::erase_if(votes, [blocker](const Vote& vote) { return vote.blocker == blocker; });
    IsClickableUpdate();
}

void ComponentMapObjectData::IsClickableUpdate() {
    isClickable = true;
    int highest = 0;
    for (const Vote& vote : votes) {
        if (vote.priority < highest) continue;
        highest = vote.priority;
        isClickable = vote.isClickable;
    }
    if (mapObject) mapObject->SetIsClickable(isClickable);
}

// ---- Taps ----

void ComponentMapObjectData::Pump() {
    if (mapObject) mapObject->Pump();
}
void ComponentMapObjectData::StartDisney(SceneObject* object) {
    if (mapObject) mapObject->StartDisney(object);
}
void ComponentMapObjectData::StopDisney(SceneObject* object) {
    if (mapObject) mapObject->StopDisney(object);
}

void ComponentMapObjectData::OnObjectSelect() {
    if (auto camera = GameCamera::instance(); camera && FocusOnTap && mapObject) {
        if (IsDynamic) {
            camera->Follow(mapObject->GetObject());
        } else {
            camera->Show(mapObject.Get());
        }
    }
    Pump();
    if (!MapObject::onMapObjectSelect || !MapObject::onMapObjectSelect(mapObject)) return;
    if (FocusOnTap) SelectionHighlight::ShowHighlight(mapObject, IsDynamic);
    bool isCurrent = Entity()->GetPlayer()->IsCurrent();
    if (!isCurrent && !AllowOtherPlayerClicks) return;
    if (Extensions::Execute(OnSelectFirst, isCurrent)) return;
    OnSelectSecond(isCurrent);
}

// ---- Saves ----

void ComponentMapObjectData::HoldSavedFlip(bool isHeld) {
    savedFlip = isHeld ? std::optional(isFlipped) : std::nullopt;
}

JsonObject ComponentMapObjectData::Serialize() {
    bool flip = savedFlip.value_or(isFlipped);
    if (!CustomMapSize && flip == isFlippedDefault) return nullptr;
    JsonObject data;
    if (CustomMapSize) {
        data.Set("x", CustomMapSize->x);
        data.Set("y", CustomMapSize->y);
        data.Set("z", CustomMapSize->z);
    }
    if (flip != isFlippedDefault) data.Set("f", flip);
    return data;
}

void ComponentMapObjectData::Deserialize(const JsonObject& data) {
    if (!data) return;
    if (data.ContainsKey("x")) {
        Vector3 size(JSONHelper::Get(data, "x", 0.0f), JSONHelper::Get(data, "y", 0.0f),
                     JSONHelper::Get(data, "z", 0.0f));
        // A damaged size would be written onto the map cell by cell, without end.
        auto isPossible = [](float cells) { return cells >= 0 && cells <= largestSize; };
        if (isPossible(size.x) && isPossible(size.y) && isPossible(size.z)) CustomMapSize = size;
    }
    SetFlipped(JSONHelper::Get(data, "f", isFlippedDefault), true);
}
