#include "game/Scripts/GUI/ExpSlider.h"

#include "engine/base/Fields.h"
#include "engine/base/Maths.h"
#include "engine/interface/Image.h"

void ExpSlider::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("fillImage", fillImage);
}

void ExpSlider::SetValue(float value) {
    fillAmount = Maths::ClampToOne(value);
    fillImage->fillAmount = fillAmount;
}
