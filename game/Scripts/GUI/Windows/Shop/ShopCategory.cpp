#include "game/Scripts/GUI/Windows/Shop/ShopCategory.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"

void ShopSubCategory::Fields(FieldVisitor& fields) {
    fields("name", name)("icon", icon)("entetys", entetys);
}

void ShopCategory::Fields(FieldVisitor& fields) {
    fields("name", name)("icon", icon)("Category", Category)("SubCategories", SubCategories);
}
