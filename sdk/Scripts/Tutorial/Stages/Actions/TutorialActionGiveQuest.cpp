#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionGiveQuest.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Quests/Tasks.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionGiveQuest::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("QuestType", QuestType)("RequiredQuests", RequiredQuests);
}

void TutorialActionGiveQuest::Begin() {
    const ClassInfo* type = QuestType;
    auto* book = type ? dynamic_cast<TaskManagerBasic*>(Player::Current()->GetComponent(*type)) : nullptr;
    if (book) HandOut(*book, MakeOrders(*book));
    Complete();
}

// Only townspeople take them; those with a wish of their own come first.
void TutorialActionGiveQuest::HandOut(TaskManagerBasic& book, const std::vector<SharedQuest>& orders) {
    if (!dynamic_cast<Tasks*>(&book)) return;
    std::vector<EntityCitizen*> citizens = Player::Current()->Entities->GetEntities<EntityCitizen>();
    std::erase_if(citizens, [](EntityCitizen* citizen) {
        return citizen->CurrentQuest() && citizen->CurrentQuest()->complex() == QuestComplexity::Premade;
    });
    std::ranges::stable_partition(citizens,
                                  [](EntityCitizen* citizen) { return citizen->CurrentQuest() != nullptr; });
    for (std::size_t i = 0; i < std::min(citizens.size(), orders.size()); ++i) {
        book.AddQuest(orders[i]);
        citizens[i]->GiveQuest(orders[i]);
    }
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
        SharedItem drawn = Extensions::GetRandom(resources);
        auto order = std::make_shared<QuestInfo>();
        order->type = book.GetQuestType();
        order->tasks.push_back(std::make_shared<QuestTask>(drawn->id(), 1));
        orders.push_back(order);
        if (--drawn->Count <= 0) std::erase(resources, drawn);
    }
    return orders;
}
