#pragma once

#include <vector>

#include "engine/device/Audio.h"
#include "game/Models/Board/BoardVehicle.h"
#include "game/Scripts/Town/Vehicles/GroundShadows.h"

class Animator;
class ParticleEffect;
class UnitAppearance2D;

// The reindeer sleigh. It is at home when the town begins.
class Sleds : public BoardVehicle {
public:
    Ref<Animator> Anim;
    GroundShadows Shadows;
    std::vector<Ref<UnitAppearance2D>> Reindeers;
    // While it has something for the player.
    Ref<ParticleEffect> RewardEffect;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

protected:
    Routine StartPathPrepareRoutine(Nodes nodes) override;
    void OnMove(SceneObject* object, const Vector3& from, const Vector3& to, const Quaternion& hint) override;
    void PathBegin() override;
    void PathDone() override;
    void OnCollected(bool isCollected, const PlayerItems::EffectStack& rewards) override;

private:
    void SetStayAnim();
    void PlayReindeers(const char* state);
    Routine PlayCollectRoutine(PlayerItems::EffectStack rewards);

    // Smoothed, so that it doesn't change its gait with every frame.
    float speedSaved = 0;
    bool isFast = false;
    Audio::Playing bells = 0;
};
