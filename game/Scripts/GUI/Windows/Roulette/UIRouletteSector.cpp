#include "game/Scripts/GUI/Windows/Roulette/UIRouletteSector.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "sdk/Examples/Database/ItemData.h"

void UIRouletteSector::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("icon", icon)("text", text);
}

void UIRouletteSector::Init(const SharedItem& prize) {
    myItem = prize;
    icon->sprite = prize->Data()->icon;
    text->text = std::to_string(prize->Count);
}
