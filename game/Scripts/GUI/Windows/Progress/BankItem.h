#pragma once

#include <string>

#include "sdk/Scripts/GUI/GUIItem.h"

class Button;
class Image;
class Label;
class Sprite;
class VirtualGood;

class BankItem : public GUIItem {
public:
    Ref<Image> typeImage;
    Ref<Image> itemImage;
    Ref<SceneObject> badgePlace;
    Ref<Label> countText;
    Ref<Label> priceText;
    Ref<Button> button;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(int id, const VirtualGood* good, const Sprite* type, const Sprite* picture,
              const SceneObject* badgeTemplate, const std::string& price, int amount);
    void OnClick();

private:
    Ref<SceneObject> badge;
    int id = 0;
    const VirtualGood* good = nullptr;
};
