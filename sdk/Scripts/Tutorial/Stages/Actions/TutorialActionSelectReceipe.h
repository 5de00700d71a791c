#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class ItemData;

// Makes a recipe in the open production window the target.
class TutorialActionSelectReceipe : public TutorialAction {
public:
    const ItemData* Data = nullptr;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
