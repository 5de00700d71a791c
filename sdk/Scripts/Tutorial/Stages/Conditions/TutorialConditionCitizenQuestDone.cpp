#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionCitizenQuestDone.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"

bool TutorialConditionCharacters::FindCharacters() {
    characters.clear();
    for (const Ref<EntityBase>& target : LivingTargets()) {
        if (auto* character = dynamic_cast<EntityNPC*>(target.Get())) characters.emplace_back(character);
    }
    if (!characters.empty()) return true;
    Log::Error(Owner->Targets().empty() ? "No targets selected. Can't select a quest"
                                        : "No customers selected! Aborting!");
    Complete();
    return false;
}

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
