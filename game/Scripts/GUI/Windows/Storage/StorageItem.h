#pragma once

#include "game/Scripts/GUI/Cells/ClickableItemPrefab.h"

class Button;
class EntityData;

// Goods in the storage, or buildings of one type.
class StorageItem : public ClickableItemPrefab {
public:
    using ClickableItemPrefab::Init;

    Ref<Button> saleButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(const SharedItem& item) override;
    void Init(const EntityData* entity);
    void ShowHint() override;
    void OnPointerDown(PointerEvent& event) override;

    const SharedItem& MyItem() const { return myItem; }
    const EntityData* EntityType() const { return entityData; }

private:
    void Sale();
    void ShowSaleButton(bool isForSale);

    SharedItem myItem;
    const EntityData* entityData = nullptr;
};
