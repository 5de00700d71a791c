#include "sdk/Scripts/Entities/Behaviours/EntityMovingProducer.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/device/Audio.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/ClickerManager/BuyableClickersManager.h"
#include "sdk/Scripts/Database/FilterValues.h"
#include "sdk/Scripts/Entities/Components/ComponentAnimator.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObject.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/Units/Unit.h"
#include "sdk/Scripts/Units/UnitAppearance.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr int feedingSeconds = 3;

}  // namespace

void EntityMovingProducer::Init() {
    UseAnimator = false;
    EntityProducer::Init();
    if (map) {
        map->OnSelectFirst.Add(this, &EntityMovingProducer::OnTap);
        map->IsDynamic = true;
        map->FocusOnTap = false;
        map->SetIsDraggable(false);
    }
    jobs->OnDropsClaimed.Add(this, [this](ComponentJobQueueData*) {
        if (charges > 0) StartJob();
    });
    Map::OnDragFinalize.Add(this, &EntityMovingProducer::MakeWay);
    OnReady.Add(this, &EntityMovingProducer::OnAnyReady);
    OnCollect.Add(this, &EntityMovingProducer::OnAnyCollect);
    // Without a charge a feeding would lead to the next one, until nothing is left to eat.
    ChargesMax = std::max(1, FilterValues::GetValue(EntityData(), "collect_count", 20));
    Recipe recipe = RecipeAt(0);
    if (recipe && !recipe->Components.empty()) Request = recipe->Components[0];
}

void EntityMovingProducer::Start() {
    if (charges != 0) StartJob();
    if (map) map->FocusOnTap = IsHungry();
}

void EntityMovingProducer::SetCharges(int value) {
    charges = value;
    UpdateFocus();
}

void EntityMovingProducer::UpdateFocus() {
    if (map) map->FocusOnTap = IsHungry();
    if (!anim) return;
    anim->SetBool("IsHungry", IsHungry());
    anim->SetTrigger("Idle");
    StartMove();
}

void EntityMovingProducer::StartMove() {
    if (!Unit) return;
    Bounds box = BuyableClickersManager::Instance ? BuyableClickersManager::Instance->GetNearestArea(this)
                                                  : Bounds(ViewObjectWorldPosition(), {});
    if (!Extensions::IsInside(ViewObjectWorldPosition(), box))
        SetViewObjectWorldPosition(Map::FindFreeGround(Extensions::GetRandomPoint(box)));
    if (!IsHungry()) {
        if (!Unit->IsWalking()) Unit->MoveAroundGlobal(box.center, Extensions::xz(box.Size()));
    } else if (Unit->IsWalking()) {
        Unit->StopWalking();
    } else if (Unit->appearance) {
        Unit->appearance->OnStop();
    }
}

void EntityMovingProducer::MakeWay(MapObject*) {
    Vector3 place = ViewObjectWorldPosition();
    PathGrid::Graph* graph = PathGrid::Active();
    const GraphNode* below = graph ? graph->At(place) : nullptr;
    // One that walks behind a building stays there.
    if (below && below->mapObject && below->mapObject != map->mapObject)
        SetViewObjectWorldPosition(Map::FindOpenGround(place));
}

void EntityMovingProducer::OnAnyReady(EntityProducer* producer) {
    if (producer != this) return;
    UpdateFocus();
    // Easier to hit while there is something to take.
    Resize(2);
}

void EntityMovingProducer::OnAnyCollect(EntityProducer* producer) {
    if (producer != this) return;
    if (Unit) Unit->StopWalking();
    if (anim) {
        anim->SetTrigger("Collect");
        anim->SwitchToState("Collect");
    }
    UpdateFocus();
    Resize(1);
}

void EntityMovingProducer::Resize(float size) {
    if (!map || !map->mapObject) return;
    map->SetMapSize({size, size, size});
    map->mapObject->ResetCollider();
}

// ---- Feeding ----

bool EntityMovingProducer::StartJob(const Recipe& recipe) {
    // The next product would take the place of one that waits.
    if (IsWorking() || IsReady()) return false;
    if (!recipe) {
        Log::Error("Recipe not found for " + name());
        return false;
    }
    if (charges != 0) {
        if (!jobs->AddJob(*recipe)) return false;
        SetCharges(charges - 1);
        return true;
    }
    return PayIngredients(recipe) && StartPaidJob(recipe);
}

bool EntityMovingProducer::StartPaidJob(const Recipe& recipe) {
    // It may have been fed while the player thought about the price.
    if (IsWorking() || IsReady()) return false;
    Audio::Play("exp");
    DoStartJob(recipe);
    return true;
}

void EntityMovingProducer::DoStartJob(const Recipe& recipe) {
    SetCharges(ChargesMax);
    if (!StartJob(recipe)) return;
    jobs->GetCurrentJob()->endingTime = Clocks::time + feedingSeconds;
    if (Unit) Unit->StopWalking();
    if (anim) {
        anim->ResetTrigger({"Idle", "Move"});
        anim->SwitchToState("Feed");
    }
    if (ViewObject) {
        Extensions::CallTimeout(
            ViewObject,
            [self = Ref<EntityMovingProducer>(this)] {
                if (self) self->UpdateFocus();
            },
            feedingSeconds);
    }
}

bool EntityMovingProducer::StartJob(const ItemData* item) {
    Recipe recipe = RecipeAt(0);
    if (!recipe) return false;
    auto isIt = [item](const SharedItem& food) { return food->Data() == item; };
    return std::ranges::any_of(recipe->Components, isIt) && StartJob();
}

// ---- View ----

void EntityMovingProducer::OnBuilt() {
    ViewObjectCreate();
    if (auto camera = GameCamera::instance()) camera->Follow(ViewGameObject());
}

void EntityMovingProducer::OnViewEnable() {
    Unit = GetViewComponentInChildren<::Unit>();
    if (Unit && Unit->appearanceNode) Unit->appearance = Unit->appearanceNode->GetComponent<UnitAppearance>();
    if (anim) {
        anim->SetBool("IsHungry", IsHungry());
        anim->SetBool("IsReady", false);
        anim->SetTrigger("Idle");
    }
    if (GetPlayer()->Loaded()) {
        StartMove();
    } else {
        ::Player::OnAfterLoaded.Add(this, &EntityMovingProducer::OnPlayerLoaded);
    }
    EntityProducer::OnViewEnable();
}

void EntityMovingProducer::OnPlayerLoaded(::Player* player, bool) {
    if (player != GetPlayer()) return;
    StartMove();
    ::Player::OnAfterLoaded.Remove(this, &EntityMovingProducer::OnPlayerLoaded);
}

void EntityMovingProducer::OnViewDisable() {
    ::Player::OnAfterLoaded.Remove(this, &EntityMovingProducer::OnPlayerLoaded);
    EntityProducer::OnViewDisable();
}

// ---- Saves ----

JsonObject EntityMovingProducer::Serialize() {
    JsonObject record = EntityProducer::Serialize();
    record.Set("c", charges);
    return record;
}

void EntityMovingProducer::Deserialize(const JsonObject& record) {
    EntityProducer::Deserialize(record);
    // Less than none would never be used up.
    SetCharges(std::max(0, JSONHelper::Get(record, "c", ChargesMax - 1)));
}
