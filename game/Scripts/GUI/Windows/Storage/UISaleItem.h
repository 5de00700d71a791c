#pragma once

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/PlayerItems.h"

class Button;
class EntityData;
class Image;
class Label;

// Sells goods, or buildings out of the storage, for coins.
class UISaleItem : public WindowBase {
public:
    Ref<Button> saleButton;
    Ref<Image> itemImage;
    Ref<Label> itemForLoadText;
    Ref<Label> priceText;
    Ref<Button> upButton;
    Ref<Button> downButton;
    Ref<Button> closeButton;

    void Fields(FieldVisitor& fields) override;

    void Init(const SharedItem& item);
    void Init(const EntityData* entity);
    void Up() { SetCount(count + 1); }
    void Down() { SetCount(count - 1); }
    void SaleItem();
    // Of one building; 0 when none is being sold.
    int GetEntityPriceCoin() const;
    int Count() const { return count; }

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    int Owned() const;
    int UnitPrice() const;
    void SetCount(int value);
    void Show();

    const ItemData* selectedItem = nullptr;
    const EntityData* selectedEntity = nullptr;
    int count = 0;
};
