#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionsOnItemCollected.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionsOnItemCollected::Fields(FieldVisitor& fields) {
    TutorialCondition::Fields(fields);
    fields("ItemData", ItemData)("Count", Count);
}

void TutorialConditionsOnItemCollected::Begin() {
    if (!ItemData) {
        Log::Error("ItemData not specified!");
        return Complete();
    }
    PlayerItems::ItemUpdatedEventEndGlobal.Add(this, &TutorialConditionsOnItemCollected::OnItems);
    Check();
}

void TutorialConditionsOnItemCollected::Check() {
    const Player* player = Player::Current();
    if (player == Player::Active() && player->Items->CanRemoveItem(ItemData->id, Count)) Complete();
}

void TutorialConditionsOnItemCollected::End() {
    PlayerItems::ItemUpdatedEventEndGlobal.Remove(this, &TutorialConditionsOnItemCollected::OnItems);
}
