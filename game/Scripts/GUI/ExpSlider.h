#pragma once

#include "engine/scene/Component.h"

class Image;

// A picture that is filled from 0 to 1.
class ExpSlider : public Component {
public:
    Ref<Image> fillImage;

    void Fields(FieldVisitor& fields) override;
    float value() const { return fillAmount; }
    void SetValue(float value);

private:
    float fillAmount = 0;
};
