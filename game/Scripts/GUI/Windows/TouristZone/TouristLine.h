#pragma once

#include "engine/scene/Component.h"

class FieldVisitor;
class Image;
class Label;

// A row in a list of tourists.
class TouristLine : public Component {
public:
    Ref<Label> touristName;
    Ref<Label> touristStatus;
    Ref<Image> touristAvatar;
    Ref<Image> touristTaskFirst;
    Ref<Image> touristTaskFirstStatus;
    Ref<Image> touristTaskSecond;
    Ref<Image> touristTaskSecondStatus;

    void Fields(FieldVisitor& fields) override;
    void Init() {}
};
