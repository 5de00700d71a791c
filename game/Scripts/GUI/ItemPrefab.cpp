#include "game/Scripts/GUI/ItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void ItemPrefab::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("countText", countText)("image", image)("info", info);
}

void ItemPrefab::SetImage(const Sprite* sprite) {
    image->sprite = sprite;
    image->SetEnabled(sprite != nullptr);
}

void ItemPrefab::ShowNeed(int have, int need) {
    countText->text = std::to_string(have) + "/" + std::to_string(need);
    countText->color = have < need ? BadColor : GoodColor;
}

void ItemPrefab::Init(const SharedItem& component) {
    Init(component->id());
    ShowNeed(Player::Current()->Items->ItemCount(component->id()), component->Count);
}

void ItemPrefab::Init(int id, const std::string& count) {
    Init(id);
    countText->color = Color::White();
    countText->text = count;
}

void ItemPrefab::Init(const Sprite* sprite, const std::string& text) {
    SetImage(sprite);
    if (countText && !text.empty()) countText->text = text;
}

void ItemPrefab::Init(int id) {
    const ItemData* row = ItemDatabase::instance()->Item(id);
    SetImage(row ? row->icon : nullptr);
    if (info) info->SetActive(row && row->Category != ItemCategory::Currency);
}

void ItemPrefab::Init(const Sprite* sprite, const Color& color, const std::string& text) {
    Init(sprite, text);
    countText->color = color;
}
