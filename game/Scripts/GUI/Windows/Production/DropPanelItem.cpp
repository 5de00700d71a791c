#include "game/Scripts/GUI/Windows/Production/DropPanelItem.h"

#include <utility>

#include "engine/scene/SceneObject.h"

void DropPanelItem::OnDisabled() {
    onClick = nullptr;
    ItemPrefab::OnDisabled();
}

void DropPanelItem::Init(int id, int count, std::function<void()> click) {
    onClick = std::move(click);
    ItemPrefab::Init(id, count > 0 ? "x" + std::to_string(count) : "");
}

void DropPanelItem::OnPointerClick(PointerEvent&) {
    // Whoever hears it may fill the list again.
    std::function<void()> action = std::exchange(onClick, nullptr);
    GetObject()->SetActive(false);
    if (action) action();
}
