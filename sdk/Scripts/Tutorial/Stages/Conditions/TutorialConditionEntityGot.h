#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialCondition.h"

class EntityBase;
class EntityData;

// Waits until the player has so many buildings of a kind.
class TutorialConditionEntityGot : public TutorialCondition {
public:
    const EntityData* Entity = nullptr;
    int Count = 1;
    // Building sites count.
    bool IncludeNotComplete = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    bool IsMet() const;
    void OnCreated(EntityBase* entity);
};
