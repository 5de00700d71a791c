#pragma once

#include "game/Scripts/GUI/ItemPrefab.h"

class Button;

// Goods that somebody wants, marked when the player has them.
class DeliveryItemPrefab : public ItemPrefab {
public:
    using ItemPrefab::Init;

    Ref<SceneObject> Mark;
    Ref<Button> ImageButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(const SharedItem& component) override;

private:
    SharedItem Item;
};
