#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionCitizenQuestDone.h"

#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"

void TutorialConditionCitizenQuestDone::Begin() {
    if (!FindCharacters()) return;
    for (const Ref<EntityNPC>& character : characters)
        character->OnSold.Add(this, &TutorialConditionCitizenQuestDone::OnSold);
}

void TutorialConditionCitizenQuestDone::End() {
    for (const Ref<EntityNPC>& character : characters) {
        if (character) character->OnSold.Remove(this, &TutorialConditionCitizenQuestDone::OnSold);
    }
}
