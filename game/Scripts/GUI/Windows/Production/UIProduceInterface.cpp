#include "game/Scripts/GUI/Windows/Production/UIProduceInterface.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void UIProduceInterface::Fields(FieldVisitor& fields) {
    UIFeedBase::Fields(fields);
    fields("massSelectCategories", massSelectCategories);
}

void UIProduceInterface::SetTargets(EntityBase* entity) {
    auto* tapped = dynamic_cast<EntityProducer*>(entity);
    if (!tapped) return;
    EntityCategory category = entity->EntityData()->Category();
    mode = tapped->IsWorking() ? Mode::Timer : tapped->IsReady() ? Mode::Collect : Mode::BeginJob;
    targets = {entity};
    if (mode == Mode::Timer && !Extensions::Contains(massSelectCategories, category)) return;
    const Sprite* collector = tapped->jobs->Settings()->CollectorImage();
    std::vector<EntityBase*> others;
    for (auto* producer : tapped->Controller->GetEntities<EntityProducer>(category)) {
        if (producer == tapped || producer->jobs->Settings()->CollectorImage() != collector) continue;
        if (mode != Mode::Timer || producer->IsWorking()) others.push_back(producer);
    }
    if (mode == Mode::Timer) GameCamera::SortByDistance(others, tapped->ViewObjectWorldPosition());
    targets.insert(targets.end(), others.begin(), others.end());
}

void UIProduceInterface::SetUIInfo(FeedUIResult& result) {
    switch (mode) {
        case Mode::BeginJob:
            result.Receipes = TargetJob()->Settings()->RecipeList;
            break;
        case Mode::Collect:
            result.HarvestSprite = TargetJob()->Settings()->CollectorImage();
            break;
        case Mode::Timer:
            result.ProgressbarTargets = TargetJobs();
            break;
    }
    if (mode != Mode::Collect || !CollectInTap) ShowPanel();
}

bool UIProduceInterface::DragHandle(SceneObject* object, int recipeId) {
    auto* producer = dynamic_cast<EntityProducer*>(EntityOf(object));
    if (!producer || IsInCollectedItem(producer)) return false;
    if (!Extensions::Contains(targets, producer)) return false;
    // A stroke over fields begins on the one that was tapped.
    bool isField = Target()->EntityData()->Category() == EntityCategory::Farm;
    if (isField && !IsCollected() && producer != Target()) return false;
    if (mode == Mode::BeginJob) {
        Recipe recipe = FindRecipe(producer, recipeId);
        if (!recipe || !producer->IsIdle()) return false;
        if (producer->CanStart(recipe)) {
            producer->StartJob(recipe);
        } else {
            StartQueueAdd(producer, recipe->Product->Data()->icon);
        }
    } else if (mode != Mode::Collect || !producer->IsReady() || !producer->TryCollect(nullptr)) {
        return false;
    }
    HidePanelAndItems();
    AddInCollectedItem(producer);
    return true;
}
