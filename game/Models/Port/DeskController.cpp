#include "game/Models/Port/DeskController.h"

#include "engine/base/Fields.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/User/Player.h"

void DeskController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("ManagerType", ManagerType)("Icons", Icons);
    fields("IconActive", IconActive)("IconReady", IconReady)("IconComplete", IconComplete);
}

void DeskController::OnEnabled() {
    Ref<Player> player = Player::Current();
    if (!player || !ManagerType) return;
    QuestManager = dynamic_cast<TaskManagerBasic*>(player->GetComponent(*ManagerType));
    if (!QuestManager) return;
    QuestManager->OnUpdate.Add(this, &DeskController::Refresh);
    player->Items->ItemsUpdatedEvent.Add(this, &DeskController::OnItems);
    Refresh();
}

void DeskController::OnDisabled() {
    if (!QuestManager) return;
    QuestManager->OnUpdate.Remove(this, &DeskController::Refresh);
    QuestManager->Player->Items->ItemsUpdatedEvent.Remove(this, &DeskController::OnItems);
}

void DeskController::Refresh() {
    for (std::size_t i = 0; i < Icons.size(); ++i) Icons[i]->sprite = IconOf(i);
}

const Sprite* DeskController::IconOf(std::size_t index) const {
    if (index >= QuestManager->ActiveQuests.size() || !QuestManager->IsAvailable()) return nullptr;
    const SharedQuest& order = QuestManager->ActiveQuests[index];
    if (order->tasks.empty()) return nullptr;
    if (order->state == QuestState::Complete) return IconComplete;
    if (order->state != QuestState::Active) return nullptr;
    return order->ready() ? IconReady : IconActive;
}
