#include "game/Scripts/GUI/Cells/SowItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "sdk/Examples/Database/ItemCraftData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void SowItemPrefab::Fields(FieldVisitor& fields) {
    ReceipeItem::Fields(fields);
    fields("itemCountTransform", itemCountTransform);
}

void SowItemPrefab::Init(const Recipe& recipe, EntityCategory kind, bool isActive) {
    Play("Stop");
    receipeCraftData = recipe;
    resId = recipe->Components.empty() ? -1 : recipe->Components.front()->id();
    bool isFed = resId >= 0 && (kind == EntityCategory::Yard || kind == EntityCategory::Animal);
    const ItemData* shown = (isFed ? recipe->Components.front() : recipe->Product)->Data();
    bool isLocked = kind == EntityCategory::Farm && Player::Current()->level() < shown->Level;
    DragItemPrefab::Init(shown->icon, kind, !isLocked, isActive && !isLocked, recipe->Product->id(), true);
    itemCountTransform->SetActive(!isLocked);
    itemCountTransform->SetLocalPosition({-39, 30, 0});
    countText->text = std::to_string(Player::Current()->Items->ItemCount(shown->id));
    needLevelText->GetObject()->SetActive(isLocked);
    needLevelText->text = "lv" + std::to_string(shown->Level);
}

void SowItemPrefab::Init(const Sprite* basket, EntityCategory kind, bool isActive) {
    Play("Stop");
    receipeCraftData = nullptr;
    resId = -1;
    DragItemPrefab::Init(basket, kind, false, isActive, -1, false);
    SetStartPosition();
    itemCountTransform->SetActive(false);
    needLevelText->GetObject()->SetActive(false);
}

void SowItemPrefab::ShowHint() {
    if (category == EntityCategory::Factory || category == EntityCategory::Farm)
        return ReceipeItem::ShowHint();
    auto* hint = showHint && receipeCraftData ? GUIManager::GetWindow<UIItemHInt>() : nullptr;
    if (hint) hint->Init(Item::Make(resId, 0));
}
