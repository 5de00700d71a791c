#include "game/Scripts/GUI/Windows/Production/UIProduceInterface.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Rect.h"
#include "engine/interface/RectangleNode.h"
#include "engine/view/Sprite.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

bool MakesSame(const EntityProducer& one, const EntityProducer& other) {
    return std::ranges::any_of(one.jobs->Settings()->RecipeList, [&](const auto& recipe) {
        return other.jobs->Settings()->GetRecipe(recipe->Product->id()) != nullptr;
    });
}

}  // namespace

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
        // One basket is for all, but who feeds his sheep has no seeds in his hand.
        if (mode == Mode::BeginJob && !MakesSame(*tapped, *producer)) continue;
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
    // Fields on the way to the tapped one follow it.
    bool isField = Target()->EntityData()->Category() == EntityCategory::Farm;
    if (isField && !IsCollected() && IsOnTheWay(producer)) return false;
    std::vector<Ref<EntityBase>> others = std::exchange(metBefore, {});
    if (!StartOrCollect(producer, recipeId)) return false;
    for (const Ref<EntityBase>& other : others) {
        auto* field = dynamic_cast<EntityProducer*>(other.Get());
        if (!field) continue;
        // What lies on the way asks for no seeds that the player lacks.
        Recipe recipe = FindRecipe(field, recipeId);
        if (mode == Mode::Collect || (recipe && field->CanStart(recipe))) StartOrCollect(field, recipeId);
    }
    return true;
}

void UIProduceInterface::ReciepeDragEnd(int id, bool isCanceled) {
    // A stroke that never came to the tapped field means those that it met; back at its start, only what lies
    // there.
    const EntityBase* below = isCanceled ? EntityOf(GameCamera::instance()->GetScreenPointObject()) : nullptr;
    for (const Ref<EntityBase>& met : std::exchange(metBefore, {})) {
        auto* field = dynamic_cast<EntityProducer*>(met.Get());
        if (field && (!isCanceled || field == below)) StartOrCollect(field, id);
    }
    UIFeedBase::ReciepeDragEnd(id, isCanceled);
}

bool UIProduceInterface::CanGoOn(const EntityFarm& field) {
    if (mode == Mode::Collect) return field.IsReady() && !IsFullMeanwhile(*field.jobs);
    return field.IsIdle() && std::ranges::any_of(field.jobs->Settings()->RecipeList, [&](const auto& recipe) {
               return recipe->Level <= Player::Current()->level() && field.CanStart(recipe);
           });
}

// Who has sown or harvested only some of the fields goes on with the others that he sees beside the tray.
EntityBase* UIProduceInterface::GetNext() {
    const Rect tray = RectangleNode::Of(GetObject())->ScreenRect();
    for (const Ref<EntityBase>& target : targets) {
        auto* field = dynamic_cast<EntityFarm*>(target.Get());
        if (!field || !GameCamera::ScreenContainsPoint(field->ViewObjectWorldPosition())) continue;
        if (tray.Contains(GameCamera::instance()->ScreenRect(field->ViewGameObject()).Center())) continue;
        if (CanGoOn(*field)) return field;
    }
    return nullptr;
}

bool UIProduceInterface::StartOrCollect(EntityProducer* producer, int recipeId) {
    if (mode == Mode::BeginJob) {
        Recipe recipe = FindRecipe(producer, recipeId);
        if (!recipe || !producer->IsIdle()) return false;
        if (producer->CanStart(recipe)) {
            hasBegun |= producer->StartJob(recipe);
        } else {
            StartQueueAdd(producer, recipe->Product->Data()->icon);
        }
    } else if (mode == Mode::Collect) {
        if (!producer->IsReady() || IsFullMeanwhile(*producer->jobs)) return false;
        if (!producer->TryCollect(nullptr)) return false;
        hasBegun = true;
    } else {
        return false;
    }
    AddInCollectedItem(producer);
    return true;
}
