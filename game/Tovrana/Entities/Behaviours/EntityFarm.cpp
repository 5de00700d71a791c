#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"

#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/EffectBatch.h"
#include "sdk/Scripts/User/Player.h"

bool EntityFarm::IsAllSpent(const ItemData* item, const ::Player* player) {
    if (!item || item->Category != ItemCategory::Resource || !item->GotTag("Growable")) return false;
    if (!player) player = ::Player::Current();
    if (player->Items->ItemCount(item->id) > 0) return false;
    for (const auto* field : player->Entities->GetEntities<EntityFarm>()) {
        if (field->IsWorking() && field->jobs->GetCurrentJob()->AsItem == item) return false;
        for (const SharedDrop& drop : field->GetDrop()) {
            if (drop->AsItem == item) return false;
        }
    }
    return true;
}

bool EntityFarm::IsAllSpent(int itemId, const ::Player* player) {
    return IsAllSpent(ItemDatabase::instance()->Item(itemId), player);
}
bool EntityFarm::IsAllSpent(const SharedItem& stack, const ::Player* player) {
    return stack && IsAllSpent(stack->Data(), player);
}

bool EntityFarm::CanStart(const Recipe& recipe) const {
    return recipe && (EntityProducer::CanStart(recipe) || IsAllSpent(recipe->Product, GetPlayer()));
}

bool EntityFarm::StartJob(const Recipe& recipe) {
    PlayerItems& items = *GetPlayer()->Items;
    if (recipe && HasRoom() && IsAllSpent(recipe->Product, GetPlayer())) {
        items.AddItem(recipe->Product->id(), 1, nullptr, StatisticTag::RECIPE, ProcessMethod::NoCheck,
                      DisplayType::DoNotShow);
    }
    EffectBatch effects;
    EntityProducer::StartJob(recipe);
    PlayerItems::EffectStack stack = effects.End();
    if (stack.Stack.empty()) return true;
    stack.Stack.push_back({recipe->Product->id(), -1, ViewGameObject(), DisplayType::Normal, false});
    items.EffectDelayExecute(stack);
    return true;
}
