#include "game/Scripts/GUI/Windows/Storage/InStorageButton.h"

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/EnhancedButton.h"
#include "game/Scripts/GUI/Windows/Storage/UIMoveBuildingsInStorage.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"

void InStorageButton::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("view", view);
}

void InStorageButton::OnWake() {
    Map::OnDragEnd.Add(this, &InStorageButton::OnDragEnd);
}

MapObject* InStorageButton::Storeable() {
    Ref<Map> map = Map::instance();
    MapObject* dragged = map ? map->CurrenltyDragged() : nullptr;
    return dragged && dragged->Storeable() ? dragged : nullptr;
}

void InStorageButton::Update() {
    view->SetActive(Storeable() != nullptr);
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
    MapObject* dragged = isPointerHere ? Storeable() : nullptr;
    if (!dragged) return;
    Ref<EntityBase> entity = dragged->Entity();
    // If the player says no it stands where it was.
    Map::instance()->DragCancel(true);
    if (entity) PointerUp(entity);
}

void InStorageButton::PointerUp(EntityBase* entity) {
    UIMoveBuildingsInStorage::Show(entity);
}
