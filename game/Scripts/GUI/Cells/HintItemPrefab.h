#pragma once

#include <string>

#include "sdk/Scripts/GUI/GUIItem.h"

class Image;
class Label;
class Sprite;

// A picture or a text in the hint of a shop cell.
class HintItemPrefab : public GUIItem {
public:
    Ref<Label> countText;
    Ref<Image> image;

    void Fields(FieldVisitor& fields) override;
    virtual void Init(const Sprite* sprite);
    virtual void Init(const std::string& text);
};
