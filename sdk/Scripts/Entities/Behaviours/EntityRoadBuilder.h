#pragma once

#include <functional>

#include "engine/base/Event.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/Item.h"

class EntityBuildData;
class RoadNetwork;

// The piece of road or footpath that the player drags out of the shop. Where it is dropped, an edit of its
// network begins, and it is gone; the edit keeps its pack.
class EntityRoadBuilder : public EntityBase {
public:
    using Action = std::function<void()>;

    // It is in the player's hand.
    Event<> OnPlaced;

    // Under the finger; none when the road has no row with this behaviour.
    static EntityRoadBuilder* CreateDraggable(const ::EntityData* road);

    // Of what is laid; negative for none.
    int EntityID = -1;
    const ::EntityData* Entity() const;
    void SetEntity(const ::EntityData* road);
    // What one cell costs.
    const EntityBuildData* Pack() const { return pack; }

    void Init() override;
    void BuildRoad();

    static SharedItem Price(const EntityBuildData* pack, int tileCount);
    // True when it was paid at once. Otherwise one of the actions runs as soon as the player has decided.
    static bool TakeMoney(const EntityBuildData* pack, int tileCount, Action payAccepted, Action payDenied);

private:
    void ApplyEntity(const ::EntityData* road);
    void ApplyLogic();
    // Which it feeds; none for an unknown name.
    Ref<RoadNetwork> Network() const;

    const EntityBuildData* pack = nullptr;
};
