#pragma once

#include "engine/scene/Component.h"

class Sprite;
class SpriteRenderer;

// What a flying character carries: the picture of one item.
class LoadedItem : public Component {
public:
    Ref<SpriteRenderer> image;

    void Fields(FieldVisitor& fields) override;
    void Init(const Sprite* sprite);
};
