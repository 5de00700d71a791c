#include "game/christmas/ChristmasTreeView.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "game/christmas/ChristmasTreePresent.h"
#include "game/christmas/EntityChristmasTree.h"
#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr Vector3 smallTree(0.25f, 0.25f, 0.25f);

// Bounces a little and is gone, or nearly so.
void Shrink(SceneObject* object, const Vector3& scale, const Vector3& last) {
    TweenScaleMulti::Begin(
        object, 0.5f, scale,
        {{1, 1, 1}, {1.2f, 0.9f, 1.2f}, {1.15f, 0.95f, 1.15f}, {1.1f, 1.1f, 1.1f}, {1, 1, 1}, last});
}

}  // namespace

void ChristmasTreeView::LevelImage::Fields(FieldVisitor& fields) {
    fields("TreeLevel", TreeLevel)("StayAnim", StayAnim)("CompleteAnim", CompleteAnim)("HappyAnim",
                                                                                       HappyAnim);
}

void ChristmasTreeView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("TreeAnim", TreeAnim)("Images", Images)("Presents", Presents)("LevelUpEffects", LevelUpEffects);
}

// ---- Life ----

void ChristmasTreeView::OnWake() {
    treeScale = TreeAnim->GetObject()->LocalScale();
    for (const Ref<ChristmasTreePresent>& present : Presents) present->GetObject()->SetActive(false);
}

void ChristmasTreeView::Init(EntityBase* entity, const EntityData*) {
    Tree = dynamic_cast<EntityChristmasTree*>(entity);
    if (!Tree) return;
    Tree->OnRewardReady.Add(this, &ChristmasTreeView::UpdateReward);
    Tree->OnBeforeRewardCollected.Add(this, &ChristmasTreeView::PrepareToCollect);
    Tree->OnRewardCollected.Add(this, &ChristmasTreeView::OnCollect);
    Tree->OnDecorationUsed.Add(this, &ChristmasTreeView::OnLevel);
    treeLevelVisual = Tree->TreeLevel;
    UpdateReward();
}

void ChristmasTreeView::OnEnabled() {
    if (Tree) UpdateReward();
}

void ChristmasTreeView::OnDisabled() {
    HandOutAll();
}

void ChristmasTreeView::EndShow() {
    StopRoutines(this);
    HandOutAll();
    for (const Ref<ChristmasTreePresent>& present : Presents) present->GetObject()->SetActive(arePresentsOut);
    TweenScaleMulti::Begin(TreeAnim->GetObject(), 0, treeScale, {Vector3::One()});
}

// ---- The picture ----

const ChristmasTreeView::LevelImage* ChristmasTreeView::GetLevelInfo(int treeLevel) const {
    for (std::size_t i = Images.size(); i-- > 0;) {
        if (Images[i].TreeLevel <= treeLevel) return &Images[i];
    }
    return nullptr;
}

void ChristmasTreeView::PlayImage(std::string LevelImage::*state) {
    if (const LevelImage* image = GetLevelInfo(treeLevelVisual)) TreeAnim->Play(image->*state);
}

void ChristmasTreeView::UpdateTreeImage() {
    PlayImage(Tree->RewardReady() ? &LevelImage::CompleteAnim : &LevelImage::StayAnim);
}

// ---- Presents appear, or are gone ----

void ChristmasTreeView::UpdateReward() {
    EndShow();
    UpdateTreeImage();
    arePresentsOut = Tree->RewardReady();
    StartRoutine(this, ShowBoxes());
}

Routine ChristmasTreeView::ShowBoxes() {
    for (const Ref<ChristmasTreePresent>& present : Presents) {
        present->GetObject()->SetActive(arePresentsOut);
        co_await Seconds(0.1);
    }
}

// ---- Presents are opened ----

void ChristmasTreeView::PrepareToCollect() {
    rewardEffects.emplace();
}

void ChristmasTreeView::OnCollect() {
    EndShow();
    ShareOut(EffectBatch::End(rewardEffects));
    arePresentsOut = false;
    StartRoutine(this, PlayCollectAnimation());
}

// Each unit flies out of a present of its own; what was taken leaves the tree at once.
void ChristmasTreeView::ShareOut(PlayerItems::EffectStack changes) {
    gifts.assign(Presents.size(), {});
    PlayerItems::EffectStack taken;
    std::size_t next = 0;
    for (std::size_t i = changes.Stack.size(); i-- > 0;) {
        PlayerItems::OnItemUpdateStack change = changes.Stack[i];
        if (change.Count < 0 || Presents.empty()) {
            change.Object = TreeAnim->GetObject();
            taken.Stack.insert(taken.Stack.begin(), change);
            continue;
        }
        for (int unit = 0; unit < change.Count; ++unit) {
            gifts[next].Stack.push_back(
                {change.ID, 1, Presents[next]->GetObject(), DisplayType::Drop, change.IsFirstItem});
            next = (next + 1) % Presents.size();
        }
    }
    Tree->GetPlayer()->Items->EffectDelayExecute(taken);
}

void ChristmasTreeView::HandOut(std::size_t number) {
    PlayerItems::EffectStack content = std::exchange(gifts[number], {});
    if (!content.Stack.empty()) Tree->GetPlayer()->Items->EffectDelayExecute(content);
}

void ChristmasTreeView::HandOutAll() {
    for (std::size_t i = 0; i < gifts.size(); ++i) HandOut(i);
}

Routine ChristmasTreeView::PlayCollectAnimation() {
    PlayImage(&LevelImage::HappyAnim);
    co_await Seconds(0.4);
    ClickerObjectBase::PlayPuff(GetObject()->Position(), "Confetti");
    co_await Seconds(0.3);
    for (std::size_t i = 0; i < Presents.size(); ++i) {
        StartRoutine(this, TakePresent(i));
        co_await Seconds(0.2);
    }
    UpdateTreeImage();
}

Routine ChristmasTreeView::TakePresent(std::size_t number) {
    Ref<ChristmasTreePresent> present = Presents[number];
    co_await present->OpenUp();
    Audio::Play("boxPick");
    HandOut(number);
    co_await Seconds(1);
    SceneObject* box = present->TransformTarget;
    Shrink(box, box->LocalScale(), {});
    co_await Seconds(0.5);
    ClickerObjectBase::PlayPuff(box->Position());
    present->GetObject()->SetActive(false);
}

// ---- The tree grows ----

void ChristmasTreeView::OnLevel(const ItemCraftData*) {
    int before = std::exchange(treeLevelVisual, Tree->TreeLevel);
    if (GetLevelInfo(before) == GetLevelInfo(treeLevelVisual)) return;
    EndShow();
    StartRoutine(this, PlayLevelUpAnimation());
}

Routine ChristmasTreeView::PlayLevelUpAnimation() {
    for (const Ref<ParticleEffect>& effect : LevelUpEffects) effect->Play();
    co_await Seconds(3);
    SceneObject* tree = TreeAnim->GetObject();
    Shrink(tree, treeScale, smallTree);
    for (int height = 4; height >= 0; --height) {
        ClickerObjectBase::PlayPuff(tree->Position() + Vector3::Up() * float(height));
        co_await Seconds(0.1);
    }
    UpdateTreeImage();
    TweenScaleMulti::Begin(tree, 0.2f, treeScale,
                           {smallTree, {0.9f, 1.2f, 0.9f}, {1.05f, 0.95f, 1.05f}, {1, 1, 1}});
}
