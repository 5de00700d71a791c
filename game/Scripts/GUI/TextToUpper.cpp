#include "game/Scripts/GUI/TextToUpper.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"

void TextToUpper::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("text", text);
}

void TextToUpper::Update() {
    if (!text) text = GetObject()->GetComponentInChildren<Label>();
    if (text) text->text = Text::Upper(text->text);
}
