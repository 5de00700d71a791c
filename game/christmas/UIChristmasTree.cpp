#include "game/christmas/UIChristmasTree.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/UIOrderRewardProgress.h"
#include "game/christmas/EntityChristmasTree.h"
#include "game/christmas/UIChristmasTreeItem.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"

void UIChristmasTree::Fields(FieldVisitor& fields) {
    UIFeedBase::Fields(fields);
    fields("Progressbar", Progressbar)("joyText", joyText);
}

bool UIChristmasTree::Open(EntityBase* entity) {
    shownJoy = 0;
    return dynamic_cast<EntityChristmasTree*>(entity) && UIFeedBase::Open(entity);
}

void UIChristmasTree::SetUIInfo(FeedUIResult& result) {
    if (ComponentJobQueueData* jobs = TargetJob()) result.Receipes = jobs->Settings()->RecipeList;
    ShowPanel();
    const auto& tree = static_cast<EntityChristmasTree&>(*Target());
    float joy = tree.CompletePercentage();
    Progressbar->FillAnimated(std::exchange(shownJoy, joy), joy);
    joyText->text = std::to_string(tree.JoyCurrent()) + "/" + std::to_string(tree.JoyNeeded);
}

void UIChristmasTree::InitReciept(const Recipes& recipes) {
    RecieptItems->Clear();
    SetAxis(recipes.size() > 2);
    for (std::size_t i = 0; i < recipes.size(); ++i)
        RecieptItems->getElement(int(i))->GetComponent<UIChristmasTreeItem>()->Init(recipes[i]);
}

bool UIChristmasTree::DragHandle(SceneObject* object, int recipeId) {
    auto* tree = dynamic_cast<EntityChristmasTree*>(EntityOf(object));
    if (!tree || tree != Target() || IsInCollectedItem(tree)) return false;
    tree->UseDecoration(recipeId);
    if (tree->RewardReady()) {
        // More joy than the presents need would be lost.
        AddInCollectedItem(tree);
    } else {
        // The window stays open for the next one.
        CollectedItem.emplace_back(tree);
    }
    return true;
}
