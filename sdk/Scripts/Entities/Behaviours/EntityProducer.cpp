#include "sdk/Scripts/Entities/Behaviours/EntityProducer.h"

#include "engine/base/Log.h"
#include "engine/device/Audio.h"
#include "game/Scripts/Payment.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Items/EffectBatch.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr float factoryDelay = 0.4f;

}  // namespace

void EntityProducer::Init() {
    EntityBase::Init();
    jobs = GetData<ComponentJobQueueData>();
    anim = GetData<ComponentAnimatorData>();
    map = GetData<ComponentMapObjectData>();
    using Queue = ComponentJobQueueData*;
    if (anim && UseAnimator) {
        jobs->OnProduceBegin.Add(this, [this](Queue, SharedJob) { anim->SwitchToState("start"); });
        jobs->OnProduceFinish.Add(this, [this](Queue, SharedJob) {
            if (!IsWorking()) anim->SwitchToState("end");
        });
    }
    if (jobs->Settings()->UseBonusTime) jobs->OnBonusEnd = [this] { OnBonusEnd(this); };
    jobs->OnProduceBegin.Add(this, [this](Queue, SharedJob) { OnStart(this); });
    jobs->OnProduceFinish.Add(this, [this](Queue, SharedJob) { OnReady(this); });
}

void EntityProducer::OnViewEnable() {
    EntityBase::OnViewEnable();
    if (IsReady()) OnReady(this);
    if (IsIdle()) OnIdle(this);
}

// ---- Starting ----

EntityProducer::Recipe EntityProducer::RecipeAt(std::size_t index) const {
    const auto& recipes = jobs->Settings()->RecipeList;
    return index < recipes.size() ? recipes[index] : nullptr;
}

bool EntityProducer::HasRoom() const {
    return !jobs->IsFull() && (jobs->Settings()->queueSlotsMax > 0 || !IsReady());
}

bool EntityProducer::CanStart(const Recipe& recipe) const {
    return recipe && GetPlayer()->Items->CanRemoveItems(recipe->Components);
}

bool EntityProducer::IsSeedFree(const ItemCraftData& recipe) const {
    return EntityData()->Category() == EntityCategory::Farm && !recipe.Components.empty() &&
           EntityFarm::IsAllSpent(recipe.Components[0], GetPlayer());
}

bool EntityProducer::PayIngredients(const Recipe& recipe) {
    PlayerItems& items = *GetPlayer()->Items;
    if (items.RemoveItems(recipe->Components, ViewGameObject(), StatisticTag::RECIPE)) return true;
    Payment::PayFor(recipe->Components, StatisticTag::RECIPE, [self = Ref<EntityProducer>(this), recipe] {
        return self && self->StartPaidJob(recipe);
    });
    return false;
}

bool EntityProducer::StartJob(const Recipe& recipe) {
    if (!recipe) {
        Log::Error("Reciece is null for " + name());
        return false;
    }
    if (!HasRoom()) return false;
    if (!IsSeedFree(*recipe) && !PayIngredients(recipe)) return false;
    if (map) map->Pump();
    return jobs->AddJob(*recipe) != nullptr;
}

bool EntityProducer::StartPaidJob(const Recipe& recipe) {
    if (!HasRoom() || !jobs->AddJob(*recipe)) return false;
    Audio::Play("pop");
    return true;
}

bool EntityProducer::StartJob() {
    return StartJob(RecipeAt(0));
}

bool EntityProducer::StartJob(const ItemData* item) {
    if (item) return StartJob(item->GetRecipe(EntityData()));
    Log::Error("Item does not exists");
    return false;
}

// ---- Collecting ----

bool EntityProducer::TryCollect(const SharedDrop& drop) {
    if (!IsReady() || !Extensions::Execute(OnTryCollect, this, Extensions::FuncMode::Any, true)) return false;
    EffectBatch effects;
    bool isClaimed = drop ? jobs->ClaimDrop(drop, false, DisplayType::Drop, true)
                          : jobs->ClaimDropAll(true, nullptr, DisplayType::Drop);
    PlayerItems::EffectStack stack = effects.End();
    if (!isClaimed) {
        // A part of the kind may have found room.
        GetPlayer()->Items->EffectDelayExecute(stack);
        OnReady(this);
        return false;
    }
    ShowCollected(std::move(stack));
    // Whoever was told may have ended it.
    if (!IsAlive()) return true;
    if (map) map->Pump();
    OnCollect(this);
    OnIdle(this);
    return true;
}

void EntityProducer::ShowCollected(PlayerItems::EffectStack stack) {
    PlayerItems* items = GetPlayer()->Items;
    switch (EntityData()->Category()) {
        case EntityCategory::Factory:
            StartRoutine(Controller, ShowLater(this, items, std::move(stack)));
            break;
        case EntityCategory::Farm:
            items->EffectDelayExecute(stack);
            break;
        default:
            ShowFromBubble(this, items, std::move(stack));
    }
}

void EntityProducer::ShowFromBubble(EntityProducer* producer, PlayerItems* items,
                                    PlayerItems::EffectStack stack) {
    items->EffectDelayExecute(std::move(stack), producer ? producer->BubbleNode() : nullptr);
}

Routine EntityProducer::ShowLater(Ref<EntityProducer> producer, Ref<PlayerItems> items,
                                  PlayerItems::EffectStack stack) {
    co_await Seconds(factoryDelay);
    ShowFromBubble(producer, items, std::move(stack));
}
