#include "game/Tovrana/VCFreeArea.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Map/Road/Path.h"
#include "sdk/Scripts/Map/Road/TheRoad.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tutorial/Tutorial.h"
#include "sdk/Scripts/User/Player.h"

void VCFreeArea::Fields(FieldVisitor& fields) {
    VCReactor::Fields(fields);
    fields("Collider", Collider)("EntitiesToIgnore", EntitiesToIgnore);
    fields("RoadsToIgnore", RoadsToIgnore)("PathToIgnore", PathToIgnore);
    fields("LaunchOnTrigger", LaunchOnTrigger);
}

bool VCFreeArea::IsInside(const Vector3& position) const {
    if (!Collider) return false;
    Vector3 distance = position - GetObject()->Position() - Collider->center;
    return std::abs(distance.x) <= Collider->size.x / 2 && std::abs(distance.z) <= Collider->size.z / 2;
}

bool VCFreeArea::IsInside(const Vector3& point, const std::vector<Vector3>& toIgnore) const {
    return IsInside(point) && std::none_of(toIgnore.begin(), toIgnore.end(), [&](const Vector3& ignored) {
               Vector3 distance = point - ignored;
               return Vector3::Dot(distance, distance) <= 0.2f;
           });
}

void VCFreeArea::OnVersionChanged(Player* player) {
    std::vector<Ref<EntityBase>> standing = player->Entities->GetEntities();
    bool isMoved = false;
    for (const Ref<EntityBase>& entity : standing) {
        // One may have gone with another.
        if (!entity) continue;
        bool isIgnored = Extensions::Contains(EntitiesToIgnore, entity->ID());
        if (isIgnored || !IsInside(entity->ViewObjectWorldPosition())) continue;
        EntityCategory category = entity->EntityData()->Category();
        if (category == EntityCategory::Garbage || category == EntityCategory::Clicker) {
            entity->Destroy(false, true);
        } else {
            player->Entities->AddEntityInStorage(entity, true);
            isMoved = true;
        }
    }
    auto inside = [this](const RoadNetwork& network, const std::vector<Vector3>& toIgnore) {
        RoadNetwork::Cells found;
        for (const auto& [address, cell] : network.Points) {
            if (IsInside(cell->PointToWorld3D(), toIgnore)) found.push_back(cell);
        }
        return found;
    };
    if (auto path = Path::Instance()) path->Delete(inside(*path, PathToIgnore));
    if (auto road = TheRoad::Instance()) road->Delete(inside(*road, RoadsToIgnore));
    if (isMoved && LaunchOnTrigger && player->IsCurrent()) LaunchOnTrigger->Begin();
}
