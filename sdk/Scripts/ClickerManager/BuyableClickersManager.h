#pragma once

#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

class BoxCollider;
class EntityBase;
class EntityData;
class GraphNode;

// Where clicker entities that the player buys live and walk.
class BuyableClickersManager : public Component {
public:
    struct BuyableClickerSettings {
        const EntityData* Clicker = nullptr;
        std::vector<Ref<BoxCollider>> Areas;
        std::vector<::Bounds> Bounds;

        void Fields(FieldVisitor& fields);
    };

    inline static ::Instance<BuyableClickersManager> Instance;

    std::vector<BuyableClickerSettings> clickerSettings;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // The cells in the boxes of the type; empty when it has none of its own.
    std::vector<GraphNode*> GetClickerNodes(const EntityData* row) const;
    // Types without boxes of their own get the open areas of the map.
    const std::vector<Bounds>& GetClickerAreas(const EntityData* row) const;
    // One of them; empty when there is none.
    Bounds GetClickerArea(const EntityData* row) const;
    // The one in which the entity stands, or else the nearest.
    Bounds GetNearestArea(const EntityBase* entity) const;

private:
    const BuyableClickerSettings* Find(const EntityData* row) const;
    void RecreateColliderCache();

    std::vector<Bounds> unlockedAreas;
};
