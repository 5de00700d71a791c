#pragma once

#include <vector>

#include "engine/base/Fields.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/User/Player.h"

// What a new version brings to profiles that were saved before it.
class VCPackBase {
public:
    GameVersion UpdateTo;

    void Fields(FieldVisitor& fields) { fields("UpdateTo", UpdateTo); }
};

// Applies a list of packs, each once to every older profile.
template <class Pack>
class VCPackReactor : public Component {
public:
    std::vector<Pack> Packs;

    void Fields(FieldVisitor& fields) override {
        Component::Fields(fields);
        fields("Packs", Packs);
    }
    void OnEnabled() override { Player::OnVersionChanged.Add(this, &VCPackReactor::CallVersionChanged); }
    void OnDisabled() override { Player::OnVersionChanged.Remove(this, &VCPackReactor::CallVersionChanged); }

protected:
    virtual void OnVersionChanged() {}
    virtual void ApplyPack(Player*, const Pack&) {}

private:
    void CallVersionChanged(Player* player, const GameVersion&) {
        OnVersionChanged();
        for (const Pack& pack : Packs) {
            bool isOlder = player->VersionLoaded < pack.UpdateTo;
            if (isOlder && GameVersion::Current() >= pack.UpdateTo) ApplyPack(player, pack);
        }
    }
};
