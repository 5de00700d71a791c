#include "game/Scripts/GUI/Windows/Customers/UICustomerWindow.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Cells/DragItemPrefab.h"
#include "game/Scripts/Payment.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/QuestConnections.h"
#include "sdk/Scripts/User/Player.h"

void UICustomerWindow::Fields(FieldVisitor& fields) {
    UIRequestWindow::Fields(fields);
    fields("taskItems", taskItems)("noButton", noButton);
}

void UICustomerWindow::OnWake() {
    UIRequestWindow::OnWake();
    noButton->onClick.Add(this, &UICustomerWindow::CancelQuest);
}

bool UICustomerWindow::Open(EntityBase* entity) {
    Ref customer = dynamic_cast<EntityNPC*>(entity);
    if (!customer || !customer->CurrentQuest()) return false;
    customer->Pause();
    if (!Open()) {
        if (customer != _entityCustomer) customer->Unpause(true);
        return false;
    }
    Init(customer);
    return true;
}

std::function<void()> UICustomerWindow::WayBack() {
    return WayBackTo(_entityCustomer);
}

void UICustomerWindow::OnOpen() {
    UIRequestWindow::OnOpen();
    didSell = false;
}

void UICustomerWindow::Init(EntityNPC* customer) {
    _entityCustomer = customer;
    SharedQuest quest = customer->CurrentQuest();
    if (!quest) return Close();
    noButton->GetObject()->SetActive(quest->IsSkipable);
    _needs = _QuestHelper::ToItems(quest->tasks);
    taskItems->Clear();
    for (std::size_t i = 0; i < _needs.size(); ++i) {
        auto cell = taskItems->Cell<DragItemPrefab>(int(i));
        int id = _needs[i]->id();
        cell->Init(id, Player::Current()->Items->ItemCount(id), _needs[i]->Count, IsCounted());
        cell->SetActive(IsPayable(*quest));
    }
    mobParent->Show(customer->EntityData()->prefab, customer->EntityData());
}

void UICustomerWindow::TrySell() {
    SharedQuest quest = _entityCustomer ? _entityCustomer->CurrentQuest() : nullptr;
    // He may have left while the player was thinking.
    if (!quest) return Close();
    if (!IsPayable(*quest)) return;
    Ref<EntityNPC> customer = _entityCustomer;
    Payment::PayFor(
        _needs, StatisticTag::RECIPE, [this, customer, quest] { return Complete(customer, quest); },
        customer->ViewGameObject());
}

bool UICustomerWindow::Complete(EntityNPC* customer, const SharedQuest& quest) {
    didSell = customer && customer->CurrentQuest() == quest && customer->TryCompleteQuest();
    if (didSell) Close();
    return didSell;
}

void UICustomerWindow::CancelQuest() {
    if (_entityCustomer) _entityCustomer->TryRejectQuest();
    Close();
}

void UICustomerWindow::OnClose() {
    // Who got what he wished for is happy first.
    if (_entityCustomer) _entityCustomer->Unpause(!didSell);
    _entityCustomer = nullptr;
    UIRequestWindow::OnClose();
}
