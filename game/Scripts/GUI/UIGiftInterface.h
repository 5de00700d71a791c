#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Item.h"

class Animator;
class GUIList;

// Keeps a list of gifts while it is open.
class UIGiftInterface : public WindowBase {
public:
    Ref<Animator> giftAnim;
    Ref<GUIList> items;
    ItemList gifts;

    void Fields(FieldVisitor& fields) override;
    void Set(const ItemList& newGifts);
    // Nothing happens without such a window.
    static void Show(const ItemList& gifts);
};
