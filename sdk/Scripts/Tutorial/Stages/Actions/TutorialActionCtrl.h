#pragma once

#include "sdk/Scripts/Game/Restrictions.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Decides what the player may do until the owner ends. The targets may stay within reach, whatever they
// become.
class TutorialActionCtrl : public TutorialAction {
public:
    MapRestrictions Restrictions = MapRestrictions::Everything;
    // Lifted as a whole.
    MapRestrictions Permissions = MapRestrictions::None;
    bool AllowTargets = true;
    bool AllowUITargets = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
