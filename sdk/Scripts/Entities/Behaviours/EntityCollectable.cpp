#include "sdk/Scripts/Entities/Behaviours/EntityCollectable.h"

#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Items/EffectBatch.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr float vanishSeconds = 0.8f;

}  // namespace

const FilterValuesLocalData* EntityCollectable::GetFilter() const {
    auto* values = Filter::GetLocals<FilterValuesLocalData>(EntityData());
    if (!values) Log::Error("FilterValues not found!");
    return values;
}

void EntityCollectable::Init() {
    EntityBase::Init();
    const FilterValuesLocalData* values = GetFilter();
    if (!values) return;
    LivesMax = values->GetValue<std::uint8_t>("Lives", 1);
    ItemRequired = values->GetValue<const ItemData*>("Required", nullptr);
    Lives = LivesMax;
    auto map = GetData<ComponentMapObjectData>();
    if (map && ItemRequired && ItemRequired->Level > 1)
        map->OnSelectFirst.Add(this, &EntityCollectable::RefuseLevel);
    anims = GetData<ComponentAnimatorData>();
}

bool EntityCollectable::RefuseLevel(bool) {
    if (!ItemRequired || GetPlayer()->level() >= ItemRequired->Level) return false;
    SoaringText::SayLevel(ItemRequired->Level);
    return true;
}

bool EntityCollectable::CanCollect() const {
    return !CurrentAnimation && (!ItemRequired || GetPlayer()->Items->CanRemoveItem(ItemRequired->id, 1));
}

void EntityCollectable::CollectLivesChange() {
    if (Lives > 0) --Lives;
}

bool EntityCollectable::Collect(bool forced) {
    if (CurrentAnimation) return false;
    Ref<::Player> player = GetPlayer();
    bool take = ItemRequired && !forced;
    if (take && !player->Items->CanRemoveItem(ItemRequired->id, 1)) return false;
    EffectBatch effects;
    if (!Extensions::Execute(OnCollect, this, forced, Extensions::FuncMode::All, true)) return false;
    PlayerItems::EffectStack stack = effects.End();
    if (take) player->Items->RemoveItem(ItemRequired, 1, ViewGameObject(), StatisticTag::DESTROY);
    CollectLivesChange();
    Extensions::Tell(OnCollected, this);
    if (Lives == 0) IsTemporary = true;

    std::optional<Routine> shown;
    OnCollectAnimation.Visit([&](const auto& provider) {
        shown.reset();
        if (std::optional<Routine> given = provider(this)) shown.emplace(std::move(*given));
    });
    if (Ref<Animator> animator = GetViewComponentInChildren<Animator>()) {
        if (shown) StartRoutine(player, std::move(*shown));
        shown.emplace(CollectAnimation(animator));
    }
    if (!shown) return DoCollect(std::move(stack));
    StartRoutine(player, CompleteCollection(std::move(*shown), [this, stack] { DoCollect(stack); }));
    return true;
}

Routine EntityCollectable::CollectAnimation(Ref<Animator> animator) {
    animator->Play("on");
    co_await NextFrame();
    if (animator) co_await Seconds(0.9 * animator->StateLength());
}

Routine EntityCollectable::CompleteCollection(Routine routine, std::function<void()> action) {
    Ref<EntityCollectable> self = this;
    CurrentAnimation = StartRoutine(GetPlayer(), std::move(routine));
    co_await CurrentAnimation;
    // The town may have been cleared meanwhile.
    if (!self) co_return;
    CurrentAnimation = {};
    action();
}

bool EntityCollectable::DoCollect(PlayerItems::EffectStack stack) {
    Ref<SceneObject> view = ViewGameObject();
    GetPlayer()->Items->EffectDelayExecute(std::move(stack), view);
    if (Lives > 0 || !view || !IsAlive()) return true;
    Destroy(false, false);
    TweenScaleMulti::Begin(view, vanishSeconds, view->LocalScale(), {{1, 1, 1}, {1.1f, 1.1f, 1.1f}, {}});
    ::Destroy(view, vanishSeconds);
    return true;
}

// ---- Saves ----

JsonObject EntityCollectable::Serialize() {
    JsonObject record = EntityBase::Serialize();
    record.Set("lv", Lives);
    return record;
}

void EntityCollectable::Deserialize(const JsonObject& record) {
    EntityBase::Deserialize(record);
    Lives = JSONHelper::Get(record, "lv", LivesMax);
}
