#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionOpenShop.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"

void TutorialActionOpenShop::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("targetType", targetType)("targetIndex", targetIndex);
}

void TutorialActionOpenShop::Begin() {
    Pending("ShopWindow::Show");
    Complete();
}
