#include "game/Scripts/Producers.h"

#include <algorithm>

#include "game/Scripts/Drops/ToolsDropper.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Examples/Database/TaskData.h"
#include "sdk/Scripts/ClickerManager/ClickerManager.h"
#include "sdk/Scripts/ClickerManager/ItemObject.h"
#include "sdk/Scripts/Entities/Behaviours/Characters/EntityNPC.h"
#include "sdk/Scripts/Entities/Behaviours/Clearable/EntityClearable.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityPort.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Quests/AchievementManager.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// What can be tapped for the item now, or else what will be later.
std::vector<SceneObject*> FindClickers(const ItemData* item) {
    auto manager = ClickerManager::Instance();
    if (!manager) return {};
    std::vector<SceneObject*> found = manager->GetGroupEntities(item, true);
    for (const Ref<ItemObject>& lying : ItemObject::Items) {
        if (lying && lying->Item() && lying->Item()->Data() == item) found.push_back(lying->GetObject());
    }
    auto isIt = [item](const ItemLight& light) { return light.item == item; };
    for (EntityClearable* obstacle : Player::Current()->Entities->GetEntities<EntityClearable>()) {
        bool hasIt = std::ranges::any_of(obstacle->GiveOnClear, isIt) ||
                     std::ranges::any_of(obstacle->SpawnOnClear, isIt);
        if (hasIt && obstacle->ViewObject) found.push_back(obstacle->ViewGameObject());
    }
    return found.empty() ? manager->GetGroupEntities(item, false) : found;
}

// Only the port that opens first counts.
EntityPort* FindPort(const ItemData* item) {
    std::vector<EntityPort*> ports = Player::Current()->Entities->GetEntities<EntityPort>();
    auto first = std::ranges::min_element(ports, {}, &EntityPort::GetUnlockLevel);
    // No ship calls at a ruin.
    if (first == ports.end() || EntityDatabase::IsRuin(*first)) return nullptr;
    const TaskData* generator = (*first)->RequestGenerator();
    return generator && Extensions::Contains(generator->RewardList.GetItems(), item) ? *first : nullptr;
}

// What isn't sold may lie about in the town: the nearest one that the player can clear away, or else somebody
// who turns it up at work.
EntityBase* FindSource(const std::vector<const EntityData*>& types) {
    std::vector<EntityBase*> obstacles, others;
    for (const Ref<EntityBase>& entity : Player::Current()->Entities->GetEntities()) {
        auto map = entity->GetData<ComponentMapObjectData>();
        if (!Extensions::Contains(types, entity->EntityData()) || !map || !map->mapObject ||
            !map->mapObject->IsClickable())
            continue;
        bool isObstacle = entity->EntityData()->Category() == EntityCategory::Garbage;
        (isObstacle ? obstacles : others).push_back(entity.Get());
    }
    return GameCamera::instance()->FindNearest(obstacles.empty() ? others : obstacles);
}

}  // namespace

std::vector<Extensions::Producer> Extensions::GetProducers(const ItemData* item, ProducerType resultTypes) {
    std::vector<Producer> found;
    if (!item) return found;
    if (CheckFlag(resultTypes, ProducerType::Achievement) && item->GotTag("TreeDecoration")) {
        if (EntityView* building = Player::Current()->Achievements->AchievementBuilding())
            found.push_back({building->GetObject(), ProducerType::Achievement});
    }
    if (CheckFlag(resultTypes, ProducerType::Entity)) {
        EntityDatabase::Rows types = EntityDatabase::instance()->GetProducers(item->id);
        for (const Ref<EntityBase>& entity : Player::Current()->Entities->GetEntities()) {
            bool makesIt = Extensions::Contains(types, entity->EntityData());
            if (makesIt && entity->ViewObject)
                found.push_back({entity->ViewGameObject(), ProducerType::Entity});
        }
    }
    if (CheckFlag(resultTypes, ProducerType::NPC)) {
        for (EntityNPC* character : Player::Current()->Entities->GetEntities<EntityNPC>()) {
            const SharedQuest& quest = character->CurrentQuest();
            auto isIt = [item](const SharedReward& reward) { return reward->itemID == item->id; };
            if (quest && std::ranges::any_of(quest->rewards, isIt))
                found.push_back({character->ViewGameObject(), ProducerType::NPC});
        }
    }
    if (CheckFlag(resultTypes, ProducerType::Port)) {
        if (EntityPort* port = FindPort(item)) found.push_back({port->ViewGameObject(), ProducerType::Port});
    }
    if (CheckFlag(resultTypes, ProducerType::Clicker)) {
        for (SceneObject* object : FindClickers(item)) found.push_back({object, ProducerType::Clicker});
    }
    return found;
}

std::vector<const EntityData*> Extensions::GetProducerTypes(const ItemData* item) {
    if (!item) return {};
    std::vector<const EntityData*> types = EntityDatabase::instance()->GetProducers(item->id);
    const std::vector<const EntityData*>& droppers = ToolsDropper::GetDroppers(item);
    types.insert(types.end(), droppers.begin(), droppers.end());
    return types;
}

SceneObject* Extensions::FindNearestProducer(const ItemData* item, ProducerType resultTypes) {
    GameCamera::Objects objects;
    for (const Producer& producer : GetProducers(item, resultTypes & ~ProducerType::SpawnZone)) {
        // Somebody who is indoors can't be shown.
        if (producer.Object) objects.push_back(producer.Object);
    }
    return GameCamera::instance()->FindNearest(objects);
}

void Extensions::ShowProducerDefault(const ItemData* item, ProducerType resultTypes) {
    if (SceneObject* nearest = FindNearestProducer(item, resultTypes))
        return GameCamera::instance()->ShowObject(nearest);
    std::vector<const EntityData*> types = GetProducerTypes(item);
    if (types.empty()) return;
    EntityBase* source = types.front()->shopPacks.empty() ? FindSource(types) : nullptr;
    if (source) return GameCamera::instance()->ShowObject(source->ViewGameObject());
    ShopWindow::Show(types.front());
}
