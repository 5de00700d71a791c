#pragma once

#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"

// Lives on the quay. Its wishes are written by hand, and not for beginners.
class EntityPirate : public EntityCitizen {
public:
    int level = 9;

    void Fields(FieldVisitor& fields) override;
    void Init() override;
    void OnViewEnable() override;

protected:
    bool CanTakeQuest() const override;
    void GetTarget(EntityBase* previous) override;
    void OnStop(Unit* stopped) override;

private:
    bool OnTap(bool isOwnTown);
};
