#pragma once

#include <functional>
#include <string>

#include "sdk/Scripts/GUI/GUIItem.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class Image;
class Label;
class SceneObject;
class Sprite;

// A cell that shows an item with a number.
class ItemPrefab : public GUIItem {
public:
    Ref<Label> countText;
    Ref<Image> image;

    void Fields(FieldVisitor& fields) override;

    // How many the player has of how many are needed.
    virtual void Init(const SharedItem& component);
    virtual void Init(int id, const std::string& count);
    // An empty text leaves the old one.
    virtual void Init(const Sprite* sprite, const std::string& text);
    virtual void Init(int id);
    void Init(const Sprite* sprite, const Color& color, const std::string& text);
    void SetImage(const Sprite* sprite);

protected:
    void ShowNeed(int have, int need);
};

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
