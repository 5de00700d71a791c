#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionChangeActiveWizard.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTrader.h"
#include "sdk/Scripts/Entities/Behaviours/Trader/EntityTraderView.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionChangeActiveWizard::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("active", active);
}

void TutorialActionChangeActiveWizard::Begin() {
    auto trader = Player::Current()->Entities->GetEntity<EntityTrader>();
    auto view = trader ? trader->GetViewComponentInChildren<EntityTraderView>() : nullptr;
    if (view) {
        view->SetIdle(active);
    } else {
        Log::Error(trader ? "View not found" : "WizardStore not found");
    }
    Complete();
}
