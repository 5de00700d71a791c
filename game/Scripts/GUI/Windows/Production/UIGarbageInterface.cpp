#include "game/Scripts/GUI/Windows/Production/UIGarbageInterface.h"

#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Cells/ReceipeItem.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/User/Player.h"

void UIGarbageInterface::SetTargets(EntityBase* entity) {
    auto* tapped = dynamic_cast<EntityCollectable*>(entity);
    if (!tapped || !tapped->ItemRequired || !tapped->CanCollect()) return;
    tool = tapped->ItemRequired;
    targets = {entity};
    for (auto* other : entity->Controller->GetEntities<EntityCollectable>(entity->EntityData()->Category())) {
        if (other != tapped && other->ItemRequired == tool) targets.emplace_back(other);
    }
}

void UIGarbageInterface::SetUIInfo(FeedUIResult& result) {
    result.Receipes = {std::make_shared<ItemCraftData>(tool)};
    ShowPanel();
}

void UIGarbageInterface::InitReciept(const Recipes&) {
    auto cell = RecieptItems->getElement(0)->GetComponent<ReceipeItem>();
    cell->Init(IconOf(tool->icon), Target(), nullptr, true, tool->id, true);
}

bool UIGarbageInterface::DragHandle(SceneObject* object, int) {
    auto* found = dynamic_cast<EntityCollectable*>(EntityOf(object));
    if (!found || found->ItemRequired != tool || IsInCollectedItem(found)) return false;
    // The stroke begins on the one that was tapped. What is being cleared lies there for a while.
    if ((found != Target() && !IsCollected()) || !found->CanCollect()) return false;
    HidePanelAndItems();
    if (Player::Current()->Items->ItemCount(tool->id) > 0) {
        if (!found->Collect(false)) return false;
    } else {
        StartQueueAdd(found, tool->icon);
    }
    AddInCollectedItem(found);
    return true;
}

void UIGarbageInterface::StartQueueJobStart(int) {
    std::vector<Ref<EntityBase>> waiting = startQueue;
    SceneObject* source = waiting.front() ? waiting.front()->ViewGameObject() : nullptr;
    Payment::Pay(
        Item::Make(tool, int(waiting.size())), StatisticTag::DESTROY,
        [waiting] {
            for (const Ref<EntityBase>& entity : waiting) {
                if (auto* found = dynamic_cast<EntityCollectable*>(entity.Get())) found->Collect(true);
            }
        },
        {}, source);
}
