#include "game/christmas/UIChristmasTree.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/UIOrderRewardProgress.h"
#include "game/christmas/EntityChristmasTree.h"
#include "game/christmas/UIChristmasTreeItem.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"

void UIChristmasTree::Fields(FieldVisitor& fields) {
    UIFeedBase::Fields(fields);
    fields("Progressbar", Progressbar);
}

bool UIChristmasTree::Open(EntityBase* entity) {
    auto* tree = dynamic_cast<EntityChristmasTree*>(entity);
    if (!tree || !UIFeedBase::Open(entity)) return false;
    Progressbar->FillAnimated(0, tree->CompletePercentage());
    return true;
}

void UIChristmasTree::SetUIInfo(FeedUIResult& result) {
    if (ComponentJobQueueData* jobs = TargetJob()) result.Receipes = jobs->Settings()->RecipeList;
    ShowPanel();
}

void UIChristmasTree::InitReciept(const Recipes& recipes) {
    RecieptItems->Clear();
    SetAxis(recipes.size() > 2);
    for (std::size_t i = 0; i < recipes.size(); ++i)
        RecieptItems->Cell<UIChristmasTreeItem>(int(i))->Init(recipes[i]);
}

bool UIChristmasTree::DragHandle(SceneObject* object, int recipeId) {
    auto* tree = dynamic_cast<EntityChristmasTree*>(EntityOf(object));
    if (!tree || tree != Target() || IsInCollectedItem(tree)) return false;
    tree->UseDecoration(recipeId);
    AddInCollectedItem(tree);
    return true;
}
