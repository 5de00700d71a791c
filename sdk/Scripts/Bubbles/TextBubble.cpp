#include "sdk/Scripts/Bubbles/TextBubble.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/interface/Label.h"

std::string TextBubble::BonusText(float bonus) {
    return "+" + std::to_string(RoundEven(bonus * 100)) + "%";
}

void TextBubble::Fields(FieldVisitor& fields) {
    Bubble::Fields(fields);
    fields("textMesh", textMesh);
}

void TextBubble::Set(const std::string& text) {
    textMesh->text = text;
}
