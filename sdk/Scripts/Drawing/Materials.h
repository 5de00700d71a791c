#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Material;

enum class MaterialType : std::uint8_t {
    Noone,
    Grayscale,
    GrayscalePost,
    Additive,
    Sprite,
    SpriteDefault,
    UINormal,
    UIAdditive,
    UIPostDraw,
    UIPostDrawAdditive,
    Ice,
    UIBGDraw
};

// The shared materials by their kind. The last registry that wakes is used.
class Materials : public Component {
public:
    std::vector<Ref<Material>> list;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // None when there is no such material.
    static Material* Get(MaterialType type);
};
