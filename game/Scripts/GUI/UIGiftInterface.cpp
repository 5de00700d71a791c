#include "game/Scripts/GUI/UIGiftInterface.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void UIGiftInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("giftAnim", giftAnim)("items", items);
}

void UIGiftInterface::Set(const ItemList& newGifts) {
    Open();
    gifts = newGifts;
}

void UIGiftInterface::Show(const ItemList& gifts) {
    if (auto* window = GUIManager::GetWindow<UIGiftInterface>()) window->Set(gifts);
}
