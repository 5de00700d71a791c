#include "game/Tovrana/Scripts/Tutorials/TutorialActionTargetUIOrders.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrderDetailPanel.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"

void TutorialActionTargetUIOrders::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("SendButton", SendButton);
}

void TutorialActionTargetUIOrders::Begin() {
    if (auto window = UIOrdersInterface::Instance()) {
        if (SendButton) Owner->UITargets().emplace_back(window->detailPanel->sendButton->GetObject());
        TargetsChanged();
    }
    Complete();
}
