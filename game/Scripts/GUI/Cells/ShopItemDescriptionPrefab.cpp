#include "game/Scripts/GUI/Cells/ShopItemDescriptionPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Scripts/Bubbles/Icons.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void ShopItemDescriptionPrefab::Fields(FieldVisitor& fields) {
    ItemPrefab::Fields(fields);
    fields("maxText", maxText);
}

void ShopItemDescriptionPrefab::Show(const Sprite* sprite, const std::string& text, bool isLimit) {
    SetImage(sprite);
    countText->text = text;
    if (maxText) maxText->SetActive(isLimit);
}

void ShopItemDescriptionPrefab::Init(const Sprite* sprite, int count, bool isUp) {
    Show(sprite, (isUp ? "+" : "-") + std::to_string(count), false);
}

void ShopItemDescriptionPrefab::Init(const Sprite* sprite, int count) {
    Show(sprite, std::to_string(count), false);
}

void ShopItemDescriptionPrefab::Init(const Sprite* sprite, const std::string& text) {
    Show(sprite, text, false);
}

void ShopItemDescriptionPrefab::Init(const std::string& text) {
    SetImage(nullptr);
    countText->text = text;
}

void ShopItemDescriptionPrefab::Init(int count, bool isWhole) {
    Show(ShopWindow::GetPriceSprite(ShopWindow::SpritesEnum::People),
         (isWhole ? "" : "+") + std::to_string(count), true);
}

void ShopItemDescriptionPrefab::Init(Icons icon, int showBonus) {
    Show(Extensions::GetSprite(icon), "+" + std::to_string(showBonus) + "%", false);
}
