#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector3.h"
#include "sdk/Scripts/VersionControl/VCReactor.h"

class BoxCollider;
class Tutorial;

// Clears a part of the town where a new version needs the ground: what stands there goes to the player's
// storage.
class VCFreeArea : public VCReactor {
public:
    // Its box, at this object's place; rotation and scale don't count, nor does height.
    Ref<BoxCollider> Collider;
    std::vector<std::uint16_t> EntitiesToIgnore;
    std::vector<Vector3> RoadsToIgnore;
    std::vector<Vector3> PathToIgnore;
    // Begins when something was moved.
    Ref<Tutorial> LaunchOnTrigger;

    void Fields(FieldVisitor& fields) override;
    bool IsInside(const Vector3& position) const;
    // Of a point of a road or path: false also when it is one that stays.
    bool IsInside(const Vector3& point, const std::vector<Vector3>& toIgnore) const;

protected:
    void OnVersionChanged(Player* player) override;
};
