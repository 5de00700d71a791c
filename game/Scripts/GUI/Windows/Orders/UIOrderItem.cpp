#include "game/Scripts/GUI/Windows/Orders/UIOrderItem.h"

#include "engine/base/Fields.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"
#include "sdk/Scripts/GUI/GUIList.h"

void UIOrderItem::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("activeFold", activeFold)("inactiveFold", inactiveFold)("checkMark", checkMark);
    fields("rewardList", rewardList)("anim", anim);
}

void UIOrderItem::Set(const SharedQuest& order) {
    bool isOpen = order && order->time() <= 0;
    activeFold->SetActive(isOpen);
    inactiveFold->SetActive(!isOpen);
    if (!isOpen) return;
    checkMark->SetActive(order->ready());
    ShowRewards(*rewardList, *order);
}

void UIOrderItem::ShowRewards(GUIList& list, const QuestInfo& order) {
    list.Clear();
    int cell = 0;
    for (const SharedReward& reward : order.rewards) {
        bool isKnown = reward->visibility == QuestRewardVisibility::None ||
                       reward->visibility == QuestRewardVisibility::Normal;
        if (!isKnown || !reward->Data()) continue;
        list.Cell<ItemPrefab>(cell++)->Init(reward->itemID, std::to_string(reward->itemCount));
    }
}

void UIOrderItem::ShowSelected(bool isSelected) {
    anim->Play(isSelected ? "OrderActive" : "OrderNormal");
}

void UIOrderItem::OnPointerClick(PointerEvent&) {
    UIOrdersInterface::Instance()->SelectOrder(index);
}
