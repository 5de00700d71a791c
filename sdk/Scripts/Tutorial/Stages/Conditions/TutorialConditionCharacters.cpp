#include "sdk/Scripts/Tutorial/Stages/Conditions/TutorialConditionCharacters.h"

#include "engine/base/Log.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"

bool TutorialConditionCharacters::FindCharacters() {
    characters.clear();
    for (const Ref<EntityBase>& target : LivingTargets()) {
        if (auto* character = dynamic_cast<EntityNPC*>(target.Get())) characters.emplace_back(character);
    }
    if (!characters.empty()) {
        // They may go home without it.
        CompleteWithout({characters.begin(), characters.end()});
        return true;
    }
    Log::Error(Owner->Targets().empty() ? "No targets selected. Can't select a quest"
                                        : "No customers selected! Aborting!");
    Complete();
    return false;
}
