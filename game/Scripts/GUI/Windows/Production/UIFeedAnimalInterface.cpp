#include "game/Scripts/GUI/Windows/Production/UIFeedAnimalInterface.h"

#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Cells/SowItemPrefab.h"
#include "game/Scripts/GUI/Windows/Production/UIProgressInterface.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"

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
    basketActive = foodActive = false;
    for (ComponentJobQueueData* queue : TargetJobs()) {
        if (queue->GotDrop()) {
            basketActive = true;
        } else if (queue->GotJob()) {
            isBusy = true;
        } else {
            foodActive = true;
        }
    }
    SowOrHarwestInterface::SetUIInfo(result);
    result.Receipes = TargetJob()->Settings()->RecipeList;
    if (isBusy) {
        result.ProgressbarTargets = TargetJobs();
    } else {
        WindowBase::Close<UIProgressInterface>();
    }
}

void UIFeedAnimalInterface::InitBasket(const Sprite* sprite) {
    if (!basketActive) return;
    auto cell = RecieptItems->Cell<SowItemPrefab>(0);
    cell->Init(sprite, Target()->EntityData()->Category(), true);
    cell->GetObject()->SetLocalPosition(GetPosition(2)[1]);
}

void UIFeedAnimalInterface::InitReciept(const Recipes& recipes) {
    if (!foodActive) return;
    for (const Recipe& recipe : recipes) {
        auto cell = RecieptItems->InstantiateElement()->GetComponent<SowItemPrefab>();
        cell->Init(recipe, Target()->EntityData()->Category(), true);
        cell->GetObject()->SetLocalPosition(GetPosition(2)[0]);
    }
}

void UIFeedAnimalInterface::UpdateUI(bool) {
    // It stays while an animal waits for something.
    SowOrHarwestInterface::UpdateUI(basketActive || foodActive);
    if (foodActive || (basketActive && !SpeedUpAllBeforeCollect)) {
        ShowPanel();
    } else {
        HidePanelAndItems();
    }
}

void UIFeedAnimalInterface::ReciepeDragEnd(int id, bool isCanceled) {
    UIFeedBase::ReciepeDragEnd(id, isCanceled);
    OnDragEnd();
    if (IsOpened()) Refresh();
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
