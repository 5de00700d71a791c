#pragma once

#include "engine/scene/Routine.h"
#include "game/Scripts/Mine/EntityMine.h"

class Animator;
class ParticleEffect;
class UIMine;

// A tool at work in the mine's window.
class UIMineToolAnimation : public Component {
public:
    // The first one below its object when none is authored.
    Ref<Animator> Anim;
    Ref<ParticleEffect> BlockDestructionEffect;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnDisabled() override;

    static Routine PlayAnimation(Ref<UIMine> window, EntityMine::SharedTile target,
                                 const EntityMineSettings::Tool* tool, EntityMine::TileList tiles);
    virtual Routine PlayAnimation(EntityMine::TileList tiles);

private:
    Routine DoDestroy();

    Ref<UIMine> Owner;
    bool isAnimated = false;
};
