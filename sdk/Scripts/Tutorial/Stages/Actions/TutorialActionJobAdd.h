#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class EntityBase;
class ItemData;

// Gives the targets something to make, without a price.
class TutorialActionJobAdd : public TutorialAction {
public:
    const ItemData* Job = nullptr;
    // Only those that neither work nor have something ready.
    bool FreeOnly = true;
    bool InstantFinished = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    void AddJob(EntityBase* target);
};
