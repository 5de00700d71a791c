#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveQuest.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/TaskManagerBasic.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionGiveQuest::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("QuestType", QuestType)("RequiredQuests", RequiredQuests);
}

void TutorialActionGiveQuest::Begin() {
    const ClassInfo* type = QuestType;
    auto* book = type ? dynamic_cast<TaskManagerBasic*>(Player::Current()->GetComponent(*type)) : nullptr;
    if (book && !MakeOrders(*book).empty()) Pending("EntityCitizen::GiveQuest");
    Complete();
}

std::vector<SharedQuest> TutorialActionGiveQuest::MakeOrders(const TaskManagerBasic& book) const {
    ItemList resources;
    for (const SharedItem& item : Player::Current()->Items->GetItemTypesByCategory(ItemCategory::Resource)) {
        if (item->Count > 0) resources.push_back(item->Clone());
    }
    auto isPremade = [](const SharedQuest& order) { return order->complex() == QuestComplexity::Premade; };
    std::vector<SharedQuest> orders;
    for (auto count = std::ranges::count_if(book.ActiveQuests, isPremade);
         count < RequiredQuests && !resources.empty(); ++count) {
        auto drawn = resources.begin() + Random::Range(0, int(resources.size()));
        auto order = std::make_shared<QuestInfo>();
        order->type = book.GetQuestType();
        order->tasks.push_back(std::make_shared<QuestTask>((*drawn)->id(), 1));
        orders.push_back(order);
        if (--(*drawn)->Count <= 0) resources.erase(drawn);
    }
    return orders;
}
