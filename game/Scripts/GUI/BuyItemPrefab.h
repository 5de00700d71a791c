#pragma once

#include <functional>

#include "game/Scripts/GUI/ItemPrefab.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class Image;
class Label;
class SceneObject;

// A needed item with a button that buys what is missing for gems.
class BuyItemPrefab : public ItemPrefab {
public:
    using ItemPrefab::Init;

    Ref<Label> price;
    Ref<Button> buyItemButton;
    Ref<Image> okImage;
    Ref<Button> ImageButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    virtual void Init(const SharedItem& item, std::function<void()> refresh, StatisticTag tag,
                      SceneObject* source);
    virtual void CheckEnough();
    void BuyItem();

protected:
    SharedItem myItem;
    std::function<void()> refreshParent;
    StatisticTag myTag = StatisticTag::NONE;
    Ref<SceneObject> myObject;
    int gemPrice = 0;
};
