#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionMermaidResetQuest.h"

#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCutsceneMermaid.h"

void TutorialActionMermaidResetQuest::Begin() {
    for (const Ref<EntityBase>& target : LivingTargets()) {
        if (auto* mermaid = dynamic_cast<EntityCutsceneMermaid*>(target.Get())) mermaid->GiveQuest(nullptr);
    }
    Complete();
}
