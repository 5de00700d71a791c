#include "game/Scripts/GUI/Windows/Shop/ShopSubCategoryItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"

void ShopSubCategoryItem::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("next", next)("prev", prev)("image", image)("mask", mask);
}

void ShopSubCategoryItem::OnEnabled() {
    next->onClick.Add(this, [this] { Run(onClickNext); });
    prev->onClick.Add(this, [this] { Run(onClickPrev); });
}

void ShopSubCategoryItem::OnDisabled() {
    next->onClick.Clear();
    prev->onClick.Clear();
}

// By value, for the action may set another one.
void ShopSubCategoryItem::Run(Action action) {
    if (action) action();
}

void ShopSubCategoryItem::Init(const Sprite* icon, Action nextClick, Action prevClick) {
    image->sprite = icon;
    onClickNext = std::move(nextClick);
    onClickPrev = std::move(prevClick);
}

void ShopSubCategoryItem::ElementsActive(bool isActive) {
    GetObject()->SetActive(isActive);
    if (mask) mask->SetActive(isActive);
}
