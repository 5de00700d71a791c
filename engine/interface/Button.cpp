#include "engine/interface/Button.h"

#include "engine/base/Fields.h"

void Button::Fields(FieldVisitor& fields) {
    Pressable::Fields(fields);
    fields.Method("Press", this, &Button::Press);
}

void Button::OnPointerClick(PointerEvent&) {
    Press();
}

void Button::Press() {
    if (IsUsable()) onClick();
}
