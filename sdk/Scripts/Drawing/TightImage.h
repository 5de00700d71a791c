#pragma once

#include "engine/interface/MeshEffect.h"

class Image;

// Draws an image only as far as its sprite's outline reaches. Sprites without one keep their rectangle.
class TightImage : public MeshEffect {
public:
    Ref<Image> spriteHolder;

    void Fields(FieldVisitor& fields) override;
    void ModifyMesh(Mesh& mesh) const override;
};
