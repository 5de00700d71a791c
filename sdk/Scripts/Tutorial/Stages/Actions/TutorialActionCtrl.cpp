#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCtrl.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/Game/GameCamera.h"

void TutorialActionCtrl::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Restrictions", Restrictions)("Permissions", Permissions)("AllowTargets", AllowTargets)(
        "AllowUITargets", AllowUITargets);
}

void TutorialActionCtrl::Begin() {
    auto* owner = dynamic_cast<Object*>(Owner.Get());
    GameCamera::Block(owner, Restrictions);
    GameCamera::AllowLive(owner, Permissions,
                          [controller = Owner, entities = AllowTargets, widgets = AllowUITargets](
                              GameCamera::Entities& allowed, GameCamera::Objects& allowedObjects) {
                              if (!controller) return;
                              if (entities) allowed = controller->Targets();
                              if (widgets) allowedObjects = controller->UITargets();
                          });
    Complete();
}
