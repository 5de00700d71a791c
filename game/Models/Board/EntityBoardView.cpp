#include "game/Models/Board/EntityBoardView.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Entities/Behaviours/Board/EntityBoard.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void EntityBoardView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("IconActive", IconActive)("IconReady", IconReady)("IconRejected", IconRejected)("Icons", Icons);
}

void EntityBoardView::Init(EntityBase* entity, const EntityData*) {
    owner = dynamic_cast<EntityBoard*>(entity);
    if (!owner) return;
    owner->GetPlayer()->Items->ItemsUpdatedEvent.Add(this, &EntityBoardView::OnItems);
    owner->OnUnlocked.Add(this, &EntityBoardView::Refresh);
    owner->OnGenerateTasks.Add(this, &EntityBoardView::OnOrders);
    owner->OnQuestComplete.Add(this, &EntityBoardView::OnOrder);
    owner->OnQuestRejected.Add(this, &EntityBoardView::OnOrder);
    Refresh();
}

void EntityBoardView::Refresh() {
    for (std::size_t i = 0; i < Icons.size(); ++i)
        Icons[i]->sprite = IconOf(Extensions::Get(owner->Tasks, int(i)));
}

const Sprite* EntityBoardView::IconOf(const SharedQuest& order) const {
    if (!order || order->state < QuestState::Active || order->tasks.empty()) return nullptr;
    if (order->time() > 0) return IconRejected;
    return order->ready() ? IconReady : IconActive;
}
