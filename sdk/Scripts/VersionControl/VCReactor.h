#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/Tools/GameVersion.h"

class Player;

// Reacts once when a profile that was saved before a version is loaded by that version or a later one.
class VCReactor : public Component {
public:
    GameVersion TargetVersion;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    virtual void OnVersionChanged(Player*) {}

private:
    void CallVersionChanged(Player* player, const GameVersion& loaded);
};
