#include "game/Scripts/GUI/Cells/HintItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"

void HintItemPrefab::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("countText", countText)("image", image);
}

void HintItemPrefab::Init(const Sprite* sprite) {
    image->sprite = sprite;
    image->SetEnabled(true);
    countText->SetEnabled(false);
}

void HintItemPrefab::Init(const std::string& text) {
    countText->text = text;
    countText->SetEnabled(true);
    image->SetEnabled(false);
}
