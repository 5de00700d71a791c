#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Sprite;
class SpriteRenderer;

// Shows one picture in several places.
class SpriteSetter : public Component {
public:
    std::vector<Ref<SpriteRenderer>> sprites;

    void Fields(FieldVisitor& fields) override;
    void Set(const Sprite* sprite);
};
