#pragma once

#include <string>

#include "sdk/Scripts/GUI/GUIItem.h"
#include "sdk/Scripts/Items/Item.h"

class Image;
class Label;
class Sprite;

// A cell that shows an item with a number.
class ItemPrefab : public GUIItem {
public:
    Ref<Label> countText;
    Ref<Image> image;
    // Marks what tells more when it is tapped, which money doesn't.
    Ref<SceneObject> info;

    void Fields(FieldVisitor& fields) override;

    // How many the player has of how many are needed.
    virtual void Init(const SharedItem& component);
    virtual void Init(int id, const std::string& count);
    // An empty text leaves the old one.
    virtual void Init(const Sprite* sprite, const std::string& text);
    virtual void Init(int id);
    void Init(const Sprite* sprite, const Color& color, const std::string& text);
    void SetImage(const Sprite* sprite);
    void ShowNeed(int have, int need);
};
