#pragma once

#include <functional>

#include "sdk/Scripts/GUI/GUIItem.h"

class Button;
class Image;
class Label;
class Sprite;

// One place in the queue, or the offer of another one.
class TaskItem : public GUIItem {
public:
    Ref<Label> emptyText;
    Ref<Label> priceText;
    Ref<Image> image;
    Ref<Button> OpenClotButton;

    void Fields(FieldVisitor& fields) override;
    void Init(std::function<void()> onClick, int price);
    // None is a free place.
    void Init(const Sprite* sprite);
};
