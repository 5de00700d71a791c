#include "game/Scripts/GUI/Windows/Production/UIPlantsInterface.h"

#include <algorithm>

#include "game/Scripts/GUI/Windows/Production/UIGarbageInterface.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {

// What is being cleared lies there for a while.
bool IsLeft(const EntityPlant* plant) {
    return plant && plant->IsDead() && !plant->CurrentAnimation;
}

}  // namespace

void UIPlantsInterface::SetTargets(EntityBase* entity) {
    auto* plant = dynamic_cast<EntityPlant*>(entity);
    if (!plant) return;
    isFirst = true;
    _itemRequired = plant->ItemRequired;
    targets = {entity};
    int tags = plant->Fruit ? plant->Fruit->TagMask : 0;
    for (EntityBase* other : entity->Controller->GetEntities(entity->EntityData()->Category(), tags)) {
        if (other != entity) targets.emplace_back(other);
    }
}

void UIPlantsInterface::SetUIInfo(FeedUIResult& result) {
    auto* plant = static_cast<EntityPlant*>(Target());
    isDead = plant->IsDead();
    if (IsLeft(plant) && _itemRequired) {
        result.Receipes = {std::make_shared<ItemCraftData>(_itemRequired)};
    } else if (plant->jobs->GotJob()) {
        result.ProgressbarTargets = {plant->jobs};
    }
    ShowPanel();
}

void UIPlantsInterface::InitReciept(const Recipes&) {
    InitTool(_itemRequired);
}

bool UIPlantsInterface::DragHandle(SceneObject* object, int) {
    HidePanelAndItems();
    auto* plant = dynamic_cast<EntityPlant*>(EntityOf(object));
    if (!isDead || !IsLeft(plant) || plant->ItemRequired != _itemRequired) return false;
    if (!Extensions::Contains(targets, plant)) return false;
    // The stroke begins on the one that was tapped.
    if (isFirst && plant != Target()) return false;
    isFirst = false;
    if (plant->CanCollect()) {
        plant->Collect(false);
        return false;
    }
    const ItemData* tool = _itemRequired;
    Close(true);
    UIGarbageInterface::BuyToolsFor({plant}, tool);
    return true;
}

void UIPlantsInterface::ReciepeDragEnd(int id, bool isCanceled) {
    UIFeedBase::ReciepeDragEnd(id, isCanceled);
    if (!IsOpened()) return;
    auto next = std::ranges::find_if(targets, [this](const Ref<EntityBase>& entity) {
        auto* plant = dynamic_cast<EntityPlant*>(entity.Get());
        return IsLeft(plant) && plant->ItemRequired == _itemRequired;
    });
    if (next == targets.end()) return Close(true);
    // The next stroke may begin there.
    std::swap(*next, targets.front());
    UpdateUI(false);
}

void UIPlantsInterface::OnClose() {
    UIFeedBase::OnClose();
    _itemRequired = nullptr;
}
