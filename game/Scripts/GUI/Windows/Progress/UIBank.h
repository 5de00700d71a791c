#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/GUI/GUIItem.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Enumerations.h"

class Button;
class GUIList;
class Image;
class Label;
class SpriteToggle;
class Sprite;
class VirtualGood;

// Coins and gems for money.
class UIBank : public WindowBase {
public:
    // What the player wanted when the bank opened.
    inline static Static<StatisticTag> statisticTag;

    Ref<Button> closeButton;
    // Each stands on its button.
    Ref<SpriteToggle> coinTab;
    Ref<SpriteToggle> gemTab;
    Ref<GUIList> items;
    Ref<Label> titleText;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // Of that currency; another item leaves the page as it was.
    static void ShowPage(int itemId, StatisticTag tag);

protected:
    void OnOpen() override;

private:
    void ShowItems(bool isGems);

    inline static Instance<UIBank> current;

    bool isGemPage = false;
};

class BankItem : public GUIItem {
public:
    Ref<Image> typeImage;
    Ref<Image> itemImage;
    Ref<SceneObject> badge;
    Ref<Label> countText;
    Ref<Label> priceText;
    Ref<Button> button;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(const VirtualGood* bundle, const Sprite* type, const Sprite* picture);
    void OnClick();

private:
    const VirtualGood* good = nullptr;
};
