#pragma once

#include "game/Scripts/GUI/Windows/Customers/UIRequestWindow.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class EntityNPC;
class GroupLayoutPool;

// Somebody who walks about asks for goods. He stands still until the player has answered.
class UICustomerWindow : public UIRequestWindow {
public:
    // DragItemPrefab
    Ref<GroupLayoutPool> taskItems;
    Ref<Button> noButton;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    using WindowBase::Open;
    bool Open(EntityBase* entity) override;
    std::function<void()> WayBack() override;

    void CancelQuest();

protected:
    void OnOpen() override;
    void OnClose() override;
    void TrySell() override;
    // Closes the window when he wants nothing any more.
    virtual void Init(EntityNPC* customer);
    // Whether the goods may be given, or what is missing bought.
    virtual bool IsPayable(const QuestInfo&) const { return true; }
    // Whether the cells tell how many are wished for.
    virtual bool IsCounted() const { return true; }

    Ref<EntityNPC> _entityCustomer;
    ItemList _needs;

private:
    // False when the wish has ended meanwhile.
    bool Complete(EntityNPC* customer, const SharedQuest& quest);

    bool didSell = false;
};
