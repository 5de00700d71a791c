#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Goes on with another stage, of this controller or of one around it.
class TutorialActionGoTo : public TutorialAction {
public:
    Ref<TutorialStage> Target;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
