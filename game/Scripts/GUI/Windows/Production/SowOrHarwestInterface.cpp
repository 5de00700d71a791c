#include "game/Scripts/GUI/Windows/Production/SowOrHarwestInterface.h"

#include "engine/base/Log.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void SowOrHarwestInterface::SetUIInfo(FeedUIResult& result) {
    result.HarvestSprite = TargetJob()->Settings()->CollectorImage();
}

bool SowOrHarwestInterface::DragHandle(SceneObject* object, int recipeId) {
    if (!Target()) {
        Log::Error("Target not found in " + GetClass().name);
        Close(true);
        return false;
    }
    EntityBase* entity = EntityOf(object);
    if (!entity) return false;
    if (entity->EntityData()->Category() != Target()->EntityData()->Category()) {
        HidePanelAndItems();
        return false;
    }
    OnDrag(entity->ViewObject);
    OnRecieptEnter(recipeId, entity);
    return true;
}

void SowOrHarwestInterface::ReciepeDragEnd(int id, bool isCanceled) {
    UIFeedBase::ReciepeDragEnd(id, isCanceled);
    OnDragEnd();
    Close(true);
}

void SowOrHarwestInterface::OnRecieptEnter(int id, EntityBase* entity) {
    if (id <= 0) return OnBasketEnter(entity);
    auto queue = entity->GetData<ComponentJobQueueData>();
    if (entity->EntityData() != Target()->EntityData() || !queue || queue->IsFull() || queue->GotDrop())
        return;
    Recipe recipe = queue->Settings()->GetRecipe(id);
    if (!recipe) return Log::Error("Can't find recipe for item with it " + std::to_string(id));
    if (recipe->Components.empty()) {
        AddJob(id, entity);
    } else if (Player::Current()->Items->CanRemoveItems(recipe->Components)) {
        Payment::PayFor(
            recipe->Components, StatisticTag::RECIPE,
            [id, entity = Ref(entity)] { return AddJob(id, entity); }, entity->ViewGameObject());
    } else {
        StartQueueAdd(entity, recipe->Components.front()->Data()->icon);
    }
}

void SowOrHarwestInterface::OnBasketEnter(EntityBase* entity) {
    auto queue = entity->GetData<ComponentJobQueueData>();
    // Without room for all of it, a larger storage is offered.
    if (queue && queue->GotDrop()) queue->ClaimDropAll();
}

bool SowOrHarwestInterface::AddJob(int id, EntityBase* entity) {
    auto queue = entity ? entity->GetData<ComponentJobQueueData>() : nullptr;
    return queue && queue->AddJob(ItemDatabase::instance()->Item(id));
}
