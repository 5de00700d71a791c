#pragma once

#include <vector>

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityNPC;

// Waits for something about the characters among the targets. The base of both such conditions.
class TutorialConditionCharacters : public TutorialCondition {
protected:
    // False, and complete, when there are none.
    bool FindCharacters();

    std::vector<Ref<EntityNPC>> characters;
};
