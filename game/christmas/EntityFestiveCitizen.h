#pragma once

#include "sdk/Scripts/Entities/Behaviours/Characters/EntityCitizen.h"

// Somebody of the Christmas square. The wishes are written by hand, and each is followed by the next at once.
class EntityFestiveCitizen : public EntityCitizen {
public:
    void Init() override;
    void Destroy(bool isClearing, bool removeViewObject) override;

protected:
    bool CanTakeQuest() const override;
    void CompleteQuest() override;
    void OnStop(Unit* stopped) override;

private:
    bool isLeaving = false;
};
