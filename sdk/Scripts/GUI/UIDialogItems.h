#pragma once

#include <functional>
#include <string>

#include "sdk/Scripts/GUI/UIDialogPart.h"
#include "sdk/Scripts/Items/Item.h"

class GUIList;
class Label;

class UIDialogItems : public UIDialogPart {
public:
    Ref<Label> Message;
    Ref<GUIList> Items;

    void Fields(FieldVisitor& fields) override;
    void Init(const std::string& message, const ItemList& items);
    // With buttons that buy what is missing.
    void InitBuy(const std::string& message, const ItemList& items, const std::function<void()>& onBought);

private:
    void Clear(const std::string& message, bool hasItems);
};
