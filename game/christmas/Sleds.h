#pragma once

#include <vector>

#include "engine/device/Audio.h"
#include "game/Scripts/Town/Vehicles/GroundShadows.h"
#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "sdk/Scripts/Game/IClickable.h"
#include "sdk/Scripts/Items/PlayerItems.h"

class Animator;
class EntitySleds;
class ParticleEffect;
class UnitAppearance2D;

// The reindeer sleigh. It is at home when the town begins.
class Sleds : public Vehicle, public IClickable {
public:
    Ref<Animator> Anim;
    GroundShadows Shadows;
    std::vector<Ref<UnitAppearance2D>> Reindeers;
    // While it has something for the player.
    Ref<ParticleEffect> RewardEffect;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;
    void OnDestroy() override;
    bool UseOrientPath() const override { return false; }
    void OnTap() override;

protected:
    Routine StartPathPrepareRoutine(Nodes nodes) override;
    void OnMove(SceneObject* object, const Vector3& from, const Vector3& to, const Quaternion& hint) override;
    void PathBegin() override;
    void PathDone() override;

private:
    void SetStayAnim();
    void PlayReindeers(const char* state);
    void DoBeforeCollect();
    void OnCollected(bool isCollected);
    Routine PlayCollectRoutine(PlayerItems::EffectStack rewards);

    Ref<EntitySleds> owner;
    // Smoothed, so that it doesn't change its gait with every frame.
    float speedSaved = 0;
    bool isFast = false;
    Audio::Playing bells = 0;
    bool isCollecting = false;
};
