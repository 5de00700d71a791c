#include "game/Scripts/GUI/Windows/Storage/InStorageButton.h"

#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/EnhancedButton.h"
#include "game/Scripts/GUI/Windows/Storage/UIMoveBuildingsInStorage.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"

void InStorageButton::OnEnabled() {
    isPointerHere = false;
    Map::OnDragEnd.Add(this, &InStorageButton::OnDragEnd);
}

void InStorageButton::OnDisabled() {
    Map::OnDragEnd.Remove(this, &InStorageButton::OnDragEnd);
}

void InStorageButton::OnPointerEnter(PointerEvent& event) {
    isPointerHere = true;
    if (auto button = GetComponent<EnhancedButton>()) button->OnHover(true, event);
}

void InStorageButton::OnPointerExit(PointerEvent& event) {
    isPointerHere = false;
    if (auto button = GetComponent<EnhancedButton>()) button->OnHover(false, event);
}

void InStorageButton::OnDragEnd(MapObject*) {
    if (isPointerHere) TakeDragged();
}

void InStorageButton::TakeDragged() {
    MapObject* dragged = Map::instance()->CurrenltyDragged();
    if (!dragged || !dragged->Storeable()) return;
    Ref<EntityBase> entity = dragged->Entity();
    // If the player says no it stands where it was.
    Map::instance()->DragCancel(true);
    if (entity) PointerUp(entity);
}

void InStorageButton::PointerUp(EntityBase* entity) {
    UIMoveBuildingsInStorage::Show(entity);
}
