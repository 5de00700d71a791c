#include "game/Scripts/GUI/Windows/Orders/UIOrderDetailPanel.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrderItem.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrderTaskItem.h"
#include "game/Scripts/GUI/Windows/Orders/UIOrdersInterface.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"

void UIOrderDetailPanel::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("title", title)("rewardList", rewardList)("needList", needList)("sendButton", sendButton);
    fields("deleteButton", deleteButton)("SpeedUpButton", SpeedUpButton)("orderFor", orderFor);
    fields("giverTag", giverTag);
}

void UIOrderDetailPanel::OnWake() {
    sendButton->onClick.Add(this, &UIOrderDetailPanel::Send);
    deleteButton->onClick.Add(this, &UIOrderDetailPanel::Reject);
    SpeedUpButton->onClick.Add(this, &UIOrderDetailPanel::SpeedUp);
}

void UIOrderDetailPanel::Init(const SharedQuest& order) {
    currentQuest = order;
    title->text = Language::Get(orderFor) + " " + Language::Get(giverTag + std::to_string(order->questGiver));
    UIOrderItem::ShowRewards(*rewardList, *order);
    needList->Clear();
    int cell = 0;
    for (const SharedTask& task : order->tasks) {
        if (!task->Data()) continue;
        int have = Player::Current()->Items->ItemCount(task->itemID);
        auto shown = needList->Cell<UIOrderTaskItem>(cell);
        shown->Set(cell++, task->itemID, have, task->itemCount, task->Data()->icon);
    }
    SpeedUpButton->GetObject()->GetParent()->SetActive(false);
    sendButton->GetObject()->SetActive(true);
}

void UIOrderDetailPanel::Send() {
    EntityBoard* board = UIOrdersInterface::questManager();
    if (!board) return;
    if (board->IsAvailable()) {
        board->TryCompleteQuest(currentQuest);
    } else {
        SoaringText::Say(Language::Get("flyingship_busy"));
    }
}

void UIOrderDetailPanel::Reject() {
    EntityBoard* board = UIOrdersInterface::questManager();
    if (!board) return;
    if (board->TryRejectQuest(currentQuest)) {
        UIOrdersInterface::Instance()->Refresh(currentQuest);
    } else {
        SoaringText::Say(Language::Get("questCantSkip"));
    }
}

void UIOrderDetailPanel::SpeedUp() {
    if (EntityBoard* board = UIOrdersInterface::questManager()) board->SpeedUp(currentQuest);
}
