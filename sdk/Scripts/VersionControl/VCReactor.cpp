#include "sdk/Scripts/VersionControl/VCReactor.h"

#include "engine/base/Fields.h"
#include "sdk/Scripts/User/Player.h"

void VCReactor::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("TargetVersion", TargetVersion);
}

void VCReactor::OnEnabled() {
    Player::OnVersionChanged.Add(this, &VCReactor::CallVersionChanged);
}
void VCReactor::OnDisabled() {
    Player::OnVersionChanged.Remove(this, &VCReactor::CallVersionChanged);
}

void VCReactor::CallVersionChanged(Player* player, const GameVersion& loaded) {
    if (loaded < TargetVersion && GameVersion::Current() >= TargetVersion) OnVersionChanged(player);
}
