#pragma once

#include "engine/base/Static.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/ByRoot.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class Tutorial;

// Another lesson follows when the root stops, also when it is broken off: it can undo what was changed for a
// while.
class TutorialActionExecuteOnEnd : public TutorialAction {
public:
    Ref<Tutorial> Actions;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    static void ExecuteOnStop(ITutorialStageController* root);

    inline static Static<ByRoot<Ref<Tutorial>>> Registered;
};
