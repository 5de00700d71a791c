#include "sdk/Scripts/ClickerManager/BuyableClickersManager.h"

#include "engine/base/Fields.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void BuyableClickersManager::BuyableClickerSettings::Fields(FieldVisitor& fields) {
    fields("Clicker", Clicker)("Areas", Areas);
}

void BuyableClickersManager::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("clickerSettings", clickerSettings);
}

void BuyableClickersManager::OnWake() {
    Instance.TakeLatest(this);
    for (BuyableClickerSettings& settings : clickerSettings) {
        for (const Ref<BoxCollider>& collider : settings.Areas) {
            // Nobody taps it; it only says where.
            collider->SetEnabled(false);
            settings.Bounds.emplace_back(Extensions::GetPoint(*collider), collider->size);
        }
    }
    AreaManager::OnAreasApplied.Add(this, &BuyableClickersManager::RecreateColliderCache);
}

void BuyableClickersManager::RecreateColliderCache() {
    unlockedAreas.clear();
    for (const Ref<Area>& area : AreaManager::instance()->AreasUnlocked) {
        unlockedAreas.push_back(area->ZoneBorder());
    }
}

const BuyableClickersManager::BuyableClickerSettings* BuyableClickersManager::Find(
    const EntityData* row) const {
    for (const BuyableClickerSettings& settings : clickerSettings) {
        if (settings.Clicker == row) return &settings;
    }
    return nullptr;
}

std::vector<GraphNode*> BuyableClickersManager::GetClickerNodes(const EntityData* row) const {
    Map::Nodes all;
    const BuyableClickerSettings* settings = Find(row);
    if (!settings) return all;
    for (const Bounds& box : settings->Bounds) {
        Map::Nodes nodes = Map::GetNodes(box);
        all.insert(all.end(), nodes.begin(), nodes.end());
    }
    return all;
}

const std::vector<Bounds>& BuyableClickersManager::GetClickerAreas(const EntityData* row) const {
    const BuyableClickerSettings* settings = Find(row);
    return settings ? settings->Bounds : unlockedAreas;
}

Bounds BuyableClickersManager::GetClickerArea(const EntityData* row) const {
    return Extensions::GetRandom(GetClickerAreas(row));
}

Bounds BuyableClickersManager::GetNearestArea(const EntityBase* entity) const {
    const std::vector<Bounds>& boxes = GetClickerAreas(entity->EntityData());
    Vector3 place = entity->ViewObjectPosition();
    for (const Bounds& box : boxes) {
        if (box.Contains(place)) return box;
    }
    Bounds nearest;
    float shortest = Maths::Infinity;
    for (const Bounds& box : boxes) {
        float distance = (box.center - place).SquaredLength();
        if (distance >= shortest) continue;
        shortest = distance;
        nearest = box;
    }
    return nearest;
}
