#pragma once

#include "engine/scene/Component.h"

class Image;

// One flying picture.
class DropResource : public Component {
public:
    Ref<Image> image;
    void Fields(FieldVisitor& fields) override;
};
