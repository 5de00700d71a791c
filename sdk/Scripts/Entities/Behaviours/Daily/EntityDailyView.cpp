#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDailyView.h"

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/Daily/EntityDaily.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* rewardGroup = "coin";
constexpr float openSeconds = 3;
constexpr float hideSeconds = 5;

}  // namespace

void EntityDailyView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Character", Character)("Chest", Chest);
}

void EntityDailyView::Init(EntityBase* entity, const EntityData*) {
    owner = dynamic_cast<EntityDaily*>(entity);
    if (!owner) return;
    owner->OnReady.Add(this, &EntityDailyView::OnReady);
    owner->OnBeforeCollected.Add(this, &EntityDailyView::OnBeforeCollected);
    owner->OnCollected.Add(this, &EntityDailyView::OnCollected);
    if (Chest) Chest->GetObject()->SetActive(false);
}

void EntityDailyView::OnReady() {
    SharedItem bonus = owner->Bonus();
    if (!bonus || !bonus->Data()) return;
    if (isHiding) {
        StopRoutines(this);
        Hide();
    }
    // The day may have changed while the last reward was still on its way.
    Bubbles::Hide(owner->BubbleNode(), rewardGroup);
    Bubbles::ShowCustom(owner->BubbleNode(), rewardGroup, {Bubbles::BDrop(bonus->Data()->icon)});
    if (Chest) Chest->GetObject()->SetActive(true);
}

void EntityDailyView::OnBeforeCollected() {
    Bubbles::Hide(owner->BubbleNode(), rewardGroup);
    // The reward flies once the chest is open.
    if (Chest) rewardEffects.emplace();
}

void EntityDailyView::OnCollected() {
    if (Character) Character->Play("happy");
    if (!rewardEffects) return;
    PlayerItems::EffectStack reward = EffectBatch::End(rewardEffects);
    Chest->SetTrigger("Open");
    Extensions::CallTimeout(
        this,
        [this, reward] {
            owner->GetPlayer()->Items->EffectDelayExecute(reward, Chest->GetObject());
            Chest->SetTrigger("Hide");
            isHiding = true;
            Extensions::CallTimeout(
                this, [this] { Hide(); }, hideSeconds);
            // Another day has come meanwhile.
            if (!owner->IsCollected()) OnReady();
        },
        openSeconds);
}

void EntityDailyView::Hide() {
    isHiding = false;
    Chest->GetObject()->SetActive(false);
}
