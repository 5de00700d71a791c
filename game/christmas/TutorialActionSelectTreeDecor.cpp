#include "game/christmas/TutorialActionSelectTreeDecor.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/christmas/EntityChristmasTree.h"
#include "game/christmas/UIChristmasTree.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionSelectTreeDecor::Begin() {
    if (SceneObject* cell = FindCell()) {
        Owner->UITargets().emplace_back(cell);
        TargetsChanged();
    }
    Complete();
}

SceneObject* TutorialActionSelectTreeDecor::FindCell() const {
    const Player& player = *Player::Current();
    Ref<EntityChristmasTree> tree = player.Entities->GetEntity<EntityChristmasTree>();
    if (!tree || !tree->jobs || !dynamic_cast<UIChristmasTree*>(UIFeedBase::CurrentFeedWindow.Get()))
        return nullptr;
    const auto& decorations = tree->jobs->Settings()->RecipeList;
    auto owned = std::ranges::find_if(decorations, [&](const auto& decoration) {
        return player.Items->ItemCount(decoration->Product->id()) > 0;
    });
    return owned == decorations.end() ? nullptr : UIFeedBase::GetItemObject((*owned)->Product->Data(), false);
}
