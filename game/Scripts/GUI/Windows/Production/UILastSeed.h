#pragma once

#include <functional>

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class GUIList;

// Asks whether the last of some goods are really to be used.
class UILastSeed : public WindowBase {
public:
    using Action = std::function<void()>;

    Ref<Button> okButton;
    Ref<Button> noButton;
    Ref<GUIList> items;

    void Fields(FieldVisitor& fields) override;
    static void Show(Action ok, Action no, const ItemList& last);
    void Set(Action ok, Action no, const ItemList& last);

protected:
    void OnOpen() override;
    void OnClose() override;
};
