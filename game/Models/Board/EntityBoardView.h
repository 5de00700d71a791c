#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/IEntityView.h"
#include "sdk/Scripts/Items/Enumerations.h"
#include "sdk/Scripts/Quests/QuestInfo.h"

class EntityBoard;
class Sprite;
class SpriteRenderer;

// The notes on a board, one for each order.
class EntityBoardView : public Component, public IEntityView {
public:
    const Sprite* IconActive = nullptr;
    // The player holds all that it asks for.
    const Sprite* IconReady = nullptr;
    const Sprite* IconRejected = nullptr;
    // In the order of the board's places.
    std::vector<Ref<SpriteRenderer>> Icons;

    void Fields(FieldVisitor& fields) override;
    void Init(EntityBase* entity, const EntityData* row) override;
    void Refresh();

private:
    const Sprite* IconOf(const SharedQuest& order) const;
    void OnItems(int, int, StatisticTag) { Refresh(); }
    void OnOrders(EntityBoard*) { Refresh(); }
    void OnOrder(EntityBoard*, SharedQuest) { Refresh(); }

    Ref<EntityBoard> owner;
};
