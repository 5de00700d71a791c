#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

class Animator;
class EntityData;
class FieldVisitor;
class GUIList;
class Image;
class Label;

// Covers a cell of the shop and says what the building makes.
class ShopHint : public Component {
public:
    Ref<GUIList> descriptionItems;
    Ref<Image> hintIcon;
    Ref<Label> hintName;
    Ref<Label> hintText;
    Ref<Animator> animator;

    void Fields(FieldVisitor& fields) override;
    void Init(const EntityData* entity);
    void Hide();
};
