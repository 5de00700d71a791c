#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionOpenShop.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityDatabase.h"

void TutorialActionOpenShop::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("targetType", targetType)("targetIndex", targetIndex);
}

void TutorialActionOpenShop::Begin() {
    switch (targetType) {
        case Type::Normal:
            ShopWindow::Show();
            break;
        case Type::Entity:
            ShopWindow::Show(EntityDatabase::instance()->Item(targetIndex));
            break;
        case Type::Category:
            ShopWindow::Show(EntityCategory(targetIndex));
            break;
    }
    Complete();
}
