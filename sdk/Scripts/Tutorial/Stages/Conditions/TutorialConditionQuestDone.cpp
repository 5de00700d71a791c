#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionQuestDone.h"

#include <algorithm>

#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionQuestDone::Begin() {
    if (!FindCharacters()) return;
    Player::Current()->Items->ItemsUpdatedEvent.Add(this, &TutorialConditionQuestDone::OnItems);
    for (const Ref<EntityNPC>& character : characters)
        character->OnArrived.Add(this, &TutorialConditionQuestDone::OnArrived);
    Check();
}

void TutorialConditionQuestDone::Check() {
    bool isReady = std::ranges::any_of(characters, [](const Ref<EntityNPC>& character) {
        return character && character->IsWaitingForQuest() && character->CurrentQuest()->ready();
    });
    if (isReady) Complete();
}

void TutorialConditionQuestDone::End() {
    Player::Current()->Items->ItemsUpdatedEvent.Remove(this, &TutorialConditionQuestDone::OnItems);
    for (const Ref<EntityNPC>& character : characters) {
        if (character) character->OnArrived.Remove(this, &TutorialConditionQuestDone::OnArrived);
    }
}
