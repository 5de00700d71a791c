#include "game/Scripts/GUI/Windows/Production/UIFeedAnimalInterface.h"

#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Cells/SowItemPrefab.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UIFeedAnimalInterface::OnWake() {
    SowOrHarwestInterface::OnWake();
    Player::Current()->Items->ItemsUpdatedEvent.Add(this, [this](int, int, StatisticTag) {
        for (const Ref<SceneObject>& cell : RecieptItems->ActiveElements()) {
            cell->GetComponent<SowItemPrefab>()->ShowOwned();
        }
    });
    // By their yard's bubble, too.
    ComponentJobQueueData::OnGlobalDropsClaimed.Add(this, [this](ComponentJobQueueData* queue) {
        if (!IsDragging() && Extensions::Contains(TargetJobs(), queue)) Refresh();
    });
}

void UIFeedAnimalInterface::SetTargets(EntityBase* entity) {
    auto* animal = dynamic_cast<EntityAnimal*>(entity);
    EntityYard* yard = animal ? animal->Yard() : dynamic_cast<EntityYard*>(entity);
    if (!yard) return SowOrHarwestInterface::SetTargets(entity);
    targets.assign(yard->Units.begin(), yard->Units.end());
    if (!targets.empty()) return;
    Close(true);
    ShopWindow::Show(yard->UnitType);
}

void UIFeedAnimalInterface::SetUIInfo(FeedUIResult& result) {
    bool isBusy = false;
    basketActive = false;
    hungry = 0;
    for (ComponentJobQueueData* queue : TargetJobs()) {
        if (queue->GotDrop()) {
            basketActive = true;
        } else if (queue->GotJob()) {
            isBusy = true;
        } else {
            ++hungry;
        }
    }
    SowOrHarwestInterface::SetUIInfo(result);
    result.Receipes = TargetJob()->Settings()->RecipeList;
    // Who has just fed them hasn't asked how long they take.
    if (isBusy && !hasBegun) {
        result.ProgressbarTargets = TargetJobs();
    } else {
        WindowBase::Close<UIProgressInterface>();
    }
}

void UIFeedAnimalInterface::InitBasket(const Sprite* sprite) {
    auto cell = RecieptItems->getElement(0)->GetComponent<SowItemPrefab>();
    cell->Init(sprite, Target()->EntityData()->Category(), basketActive);
}

void UIFeedAnimalInterface::InitReciept(const Recipes& recipes) {
    for (const Recipe& recipe : recipes) {
        auto cell = RecieptItems->InstantiateElement()->GetComponent<SowItemPrefab>();
        cell->Init(recipe, Target()->EntityData()->Category(), hungry);
    }
}

void UIFeedAnimalInterface::UpdateUI(bool noClose) {
    SowOrHarwestInterface::UpdateUI(noClose);
    if (hungry > 0 || (basketActive && !SpeedUpAllBeforeCollect)) {
        ShowPanel();
    } else {
        HidePanelAndItems();
        if (hasBegun) Close(true);
    }
}

// From far away an animal is smaller than a finger, so its yard stands for all of them.
bool UIFeedAnimalInterface::DragHandle(SceneObject* object, int recipeId) {
    auto* yard = dynamic_cast<EntityYard*>(EntityOf(object));
    if (!yard) return SowOrHarwestInterface::DragHandle(object, recipeId);
    for (const Ref<EntityAnimal>& animal : std::vector(yard->Units)) {
        // A full storage ends the stroke.
        if (animal && IsOpened()) SowOrHarwestInterface::DragHandle(animal->ViewGameObject(), recipeId);
    }
    return true;
}

void UIFeedAnimalInterface::ReciepeDragEnd(int id, bool isCanceled) {
    UIFeedBase::ReciepeDragEnd(id, isCanceled);
    OnDragEnd();
}

void UIFeedAnimalInterface::OnProduceBegin(ComponentJobQueueData* queue, SharedJob job) {
    SowOrHarwestInterface::OnProduceBegin(queue, job);
    if (!IsDragging()) Refresh();
}

void UIFeedAnimalInterface::OnProduceEnd(ComponentJobQueueData* queue, SharedJob job) {
    SowOrHarwestInterface::OnProduceEnd(queue, job);
    if (!IsDragging()) Refresh();
}

void UIFeedAnimalInterface::Refresh() {
    if (IsOpened()) Init(Target());
}
