#include "game/christmas/TutorialConditionChristmasTreeUsed.h"

#include "game/christmas/EntityChristmasTree.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/User/Player.h"

void TutorialConditionChristmasTreeUsed::Begin() {
    tree = Player::Current()->Entities->GetEntity<EntityChristmasTree>();
    if (tree) tree->OnDecorationUsed.Add(this, &TutorialConditionChristmasTreeUsed::OnDecorUsed);
}

void TutorialConditionChristmasTreeUsed::End() {
    if (tree) tree->OnDecorationUsed.Remove(this, &TutorialConditionChristmasTreeUsed::OnDecorUsed);
}
