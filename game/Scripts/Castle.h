#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/Enumerations.h"

class Animator;
class EntityBase;
class EntityData;

// The castle's look. It grows whole with the quests of the characters; until the last of them is done a
// princess sleeps beside it, and a prince waits for somebody to begin.
class Castle : public Component {
public:
    const EntityData* sleepingPrincess = nullptr;
    const EntityData* princeData = nullptr;
    Vector3 princessPosition{1.8f, 0, 4.1f};
    Vector3 princePosition{0.7f, 0, 8.5f};
    // The player's, from which the prince is there.
    int Level = 7;
    // The land on which it stands; -1 for none.
    int AreaIndex = -1;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnDestroy() override;

private:
    void BringGuests();
    void Bring(const EntityData* row, const Vector3& position, EntityState state);
    void ShowProgress();

    Ref<Animator> animator;
    std::vector<Ref<EntityBase>> guests;
};
