#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/IEntityView.h"
#include "sdk/Scripts/Items/EffectBatch.h"

class Animator;
class ChristmasTreePresent;
class EntityChristmasTree;
class ItemCraftData;
class ParticleEffect;

// Shows how far the Christmas tree has grown, and the presents under it when there is joy enough. What
// happens to the tree begins a show of its own; the one before it is cut short, but does all that it had to
// do.
class ChristmasTreeView : public Component, public IEntityView {
public:
    // The tree as it looks from a level on. All are states of its animator.
    struct LevelImage {
        int TreeLevel = 0;
        std::string StayAnim;
        // While presents wait.
        std::string CompleteAnim;
        // As they are opened.
        std::string HappyAnim;
        void Fields(FieldVisitor& fields);
    };

    Ref<Animator> TreeAnim;
    // From the lowest level to the highest.
    std::vector<LevelImage> Images{1};
    std::vector<Ref<ChristmasTreePresent>> Presents;
    std::vector<Ref<ParticleEffect>> LevelUpEffects;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Init(EntityBase* entity, const EntityData* row) override;
    // None below the lowest level.
    const LevelImage* GetLevelInfo(int treeLevel) const;

private:
    void UpdateTreeImage();
    void PlayImage(std::string LevelImage::*state);
    void EndShow();

    void UpdateReward();
    Routine ShowBoxes();

    void PrepareToCollect();
    void OnCollect();
    void ShareOut(PlayerItems::EffectStack changes);
    Routine PlayCollectAnimation();
    Routine TakePresent(std::size_t number);
    void HandOut(std::size_t number);
    void HandOutAll();

    void OnLevel(const ItemCraftData*);
    Routine PlayLevelUpAnimation();

    Ref<EntityChristmasTree> Tree;
    // Whose picture is on show.
    int treeLevelVisual = 0;
    // In what size the tree stands.
    Vector3 treeScale{1, 1, 1};
    // Where the present show leads: whether the presents lie there.
    bool arePresentsOut = false;
    std::optional<EffectBatch> rewardEffects;
    // What each present still holds.
    std::vector<PlayerItems::EffectStack> gifts;
};
