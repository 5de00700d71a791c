#include "sdk/Scripts/Quests/Steps/QuestLogicCollect.h"

#include "engine/base/Fields.h"
#include "game/Scripts/Producers.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Quests/ZQQuestManager.h"
#include "sdk/Scripts/User/Player.h"

void QuestLogicCollect::Fields(FieldVisitor& fields) {
    QuestLogicCounter::Fields(fields);
    fields("QuestKind", QuestKind)("Item", Item);
}

std::string QuestLogicCollect::Autoname() const {
    return "Collect: " + (Item ? Item->name() : "null");
}

void QuestLogicCollect::OnQuestBegin() {
    QuestLogicCounter::OnQuestBegin();
    if (QuestKind == Kind::Bring) ZQQuestManager::OnQuestClaimed.Add(this, &QuestLogicCollect::OnClaim);
    ::Player::Current()->Items->ItemsUpdatedEvent.Add(this, &QuestLogicCollect::ItemCheck);
}

void QuestLogicCollect::OnQuestEnd() {
    ZQQuestManager::OnQuestClaimed.Remove(this, &QuestLogicCollect::OnClaim);
    ::Player::Current()->Items->ItemsUpdatedEvent.Remove(this, &QuestLogicCollect::ItemCheck);
}

int QuestLogicCollect::GetProgress() const {
    return IsCounted() ? progress : ::Player::Current()->Items->ItemCount(Item->id());
}

void QuestLogicCollect::ItemCheck(int itemId, int change, StatisticTag) {
    if (itemId != Item->id() || change == 0) return;
    progress += std::max(0, QuestKind == Kind::Spend ? -change : change);
    OnProgressUpdate();
    CheckCompleted();
}

void QuestLogicCollect::OnClaim(const QuestData* quest, ItemList) {
    if (quest != OwnerActions()->OwnerQuest) return;
    ZQQuestManager::OnQuestClaimed.Remove(this, &QuestLogicCollect::OnClaim);
    ::Player::Current()->Items->RemoveItem(Item, nullptr, StatisticTag::QUEST);
}

std::optional<QuestLogic::Line> QuestLogicCollect::GetObjectivesInfo() {
    const ItemData* row = Item->Data();
    return Line(this, Title("Quest" + std::string(NameOf(QuestKind)), row->name), GetProgress(), Item->Count,
                row->icon, GetItemHint(row));
}

void QuestLogicCollect::Show() {
    if (QuestKind != Kind::Spend) return Extensions::ShowProducerDefault(Item);
    ShowBuyer();
}

// Whoever has ordered the goods, or else the one who orders goods at all.
void QuestLogicCollect::ShowBuyer() {
    for (const Ref<PlayerStored>& part : ::Player::Current()->Components) {
        auto* book = dynamic_cast<TaskManagerBasic*>(part.Get());
        SharedQuest order = book ? book->FindQuest(Item->Data()) : nullptr;
        EntityBase* buyer = order ? book->GetTarget(order) : nullptr;
        if (buyer) return ShowObject(buyer, false);
    }
    ShowObject(::Player::Current()->Tasks->GetTarget(nullptr), false);
}

JsonObject QuestLogicCollect::Serialize() {
    return IsCounted() ? QuestLogicCounter::Serialize() : QuestLogic::Serialize();
}

std::string QuestLogicCollect::GetObjectivesCorrect() const {
    return Item && Item->Data() ? "" : "Item is not specified";
}
