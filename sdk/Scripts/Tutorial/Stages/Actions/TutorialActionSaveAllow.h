#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Forbids saving until the root stops, or allows it again.
class TutorialActionSaveAllow : public TutorialAction {
public:
    bool IsAllowed = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    static void BlockSave(bool& canSave) { canSave = false; }
    static void OnRootComplete(ITutorialStageController*);
};
