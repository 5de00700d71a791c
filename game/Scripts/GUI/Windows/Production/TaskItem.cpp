#include "game/Scripts/GUI/Windows/Production/TaskItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

void TaskItem::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("emptyText", emptyText)("priceText", priceText)("image", image)("OpenClotButton", OpenClotButton);
}

void TaskItem::Init(std::function<void()> onClick, int price) {
    OpenClotButton->GetObject()->SetActive(true);
    OpenClotButton->onClick.Clear();
    OpenClotButton->onClick.Add(this, std::move(onClick));
    priceText->text = std::to_string(price);
    if (emptyText) emptyText->GetObject()->SetActive(false);
    image->GetObject()->SetActive(false);
}

void TaskItem::Init(const Sprite* sprite) {
    OpenClotButton->GetObject()->SetActive(false);
    if (emptyText) emptyText->GetObject()->SetActive(!sprite);
    image->GetObject()->SetActive(sprite != nullptr);
    image->sprite = sprite;
}
