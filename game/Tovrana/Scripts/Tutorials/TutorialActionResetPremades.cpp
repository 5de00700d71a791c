#include "game/Tovrana/Scripts/Tutorials/TutorialActionResetPremades.h"

#include "engine/base/Fields.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionResetPremades::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Data", Data);
}

void TutorialActionResetPremades::Begin() {
    if (!Data) return Complete();
    for (const SharedPremade& order : Data->PremadeQuests) {
        Player::Current()->Tasks->ResetCompletionFlag(order->ComplexID());
    }
    Complete();
}
