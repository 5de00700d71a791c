#include "sdk/Scripts/Bubbles/HouseBubbleCreator.h"

#include <algorithm>
#include <array>
#include <optional>
#include <set>

#include "engine/base/Time.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/EntityMovingProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairableProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityYard.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/Components/iComponent.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* indicator = "ind";
// Bubbles side by side touch, or one of two would hang over the neighbour when seen from far away.
constexpr float spacing = 1.5f;

// What can be tapped to take one kind of product.
Ref<Bubble> MakeDrop(EntityProducer* producer, const SharedDrop& drop) {
    Ref<IconBubble> bubble = Bubbles::BDrop(drop->AsItem->icon);
    if (!bubble) return nullptr;
    bubble->onClick = [producer = Ref<EntityProducer>(producer), drop, bubble] {
        if (!producer || !producer->TryCollect(drop)) return;
        // As long as it fades, it is a part of the building.
        bubble->onClick = {};
        Bubbles::HideBubble(bubble);
    };
    return bubble;
}

// The places of an arc, from its middle to its ends.
constexpr std::array<std::size_t, 7> outwards{3, 4, 2, 5, 1, 6, 0};

// What waits already stays where it is, as a tap may be on its way to it.
std::optional<std::size_t> FindPlace(const Sprite* picture, const Bubbles::BubbleList& before,
                                     const Bubbles::BubbleList& bubbles) {
    for (std::size_t place : outwards) {
        auto* shown = dynamic_cast<IconBubble*>(before[place].Get());
        if (shown && shown->icon->sprite == picture && !bubbles[place]) return place;
    }
    for (std::size_t place : outwards) {
        if (!before[place] && !bubbles[place]) return place;
    }
    return {};
}

Routine Timeout(Ref<EntityProducer> producer) {
    co_await Seconds(1);
    if (producer) HouseBubbleCreator::ChangeBubble(producer);
}

}  // namespace

void HouseBubbleCreator::Init() {
    EntityProducer::OnReady.Add(&ShowBubble);
    EntityProducer::OnIdle.Add(&OnIdle);
    EntityProducer::OnCollect.Add(&OnStart);
    EntityProducer::OnStart.Add(&OnStart);
    EntityProducer::OnBonusEnd.Add(&OnBonusEnd);
    EntityPlant::OnCollect.Add(&EntityPlant_OnCollect);
    EntityPlant::OnReady.Add(&ShowBubble);
}

// ---- Producers ----

void HouseBubbleCreator::ShowBubble(EntityProducer* producer) {
    if (!producer->GetPlayer()->IsCurrent() || EntityDatabase::IsRuin(producer)) return;
    if (dynamic_cast<EntityFarm*>(producer)) return;
    SceneObject* node = producer->BubbleNode();
    if (!node) return;
    Bubbles::StopNodeRoutines(node);
    std::vector<SharedDrop> drops = producer->GetDrop();
    if (drops.empty()) return;
    // A repair pays experience when its tent is opened.
    if (dynamic_cast<EntityRepairableProducer*>(producer) &&
        drops.front()->ID == ItemDatabase::instance()->expId()) {
        return;
    }
    auto shown = Bubbles::Get(node, indicator);
    Bubbles::BubbleList before = shown ? shown->bubbles : Bubbles::BubbleList();
    before.resize(outwards.size());
    Bubbles::BubbleList bubbles(outwards.size());
    std::set<int> seen;
    for (const SharedDrop& drop : drops) {
        if (!drop->AsItem || !seen.insert(drop->ID).second) continue;
        auto place = FindPlace(drop->AsItem->icon, before, bubbles);
        if (place) bubbles[*place] = MakeDrop(producer, drop);
    }
    bool hadGoods = shown && !shown->GetBubbles<IconBubble>().empty();
    const double shownAt = hadGoods ? shown->shownAt : Time::Now();
    // Each tap that finds the storage full comes here again.
    Bubbles::Hide(node, indicator);
    Bubbles::ShowCustom(node, indicator, spacing, bubbles)->shownAt = shownAt;
    if (producer->jobs->Settings()->UseBonusTime && producer->jobs->BonusActive) ShowShine(producer);
}

void HouseBubbleCreator::ShowShine(EntityProducer* producer) {
    if (producer->GetPlayer()->IsCurrent()) Bubbles::ShowShine(producer->BubbleNode());
}

void HouseBubbleCreator::OnIdle(EntityProducer* producer) {
    if (!producer->ViewObject || !producer->GetPlayer()->IsCurrent() || EntityDatabase::IsRuin(producer))
        return;
    if (producer->IsWorking() || producer->IsReady()) return;
    BubbleNode* node = Bubbles::GetBubbleNodeMono(producer->BubbleNode());
    StopRoutines(node);
    if (dynamic_cast<EntityMovingProducer*>(producer)) {
        ChangeBubble(producer);
    } else {
        StartRoutine(node, Timeout(producer));
    }
}

void HouseBubbleCreator::ChangeBubble(EntityProducer* producer) {
    SceneObject* node = producer->BubbleNode();
    Bubbles::Hide(node, indicator);
    switch (producer->EntityData()->Category()) {
        case EntityCategory::House:
        case EntityCategory::Farm:
            return;
        case EntityCategory::Clicker:
            if (auto* creature = dynamic_cast<EntityMovingProducer*>(producer)) {
                const ItemData* wish = creature->Request ? creature->Request->Data() : nullptr;
                if (wish) Bubbles::ShowCustom(node, indicator, {Bubbles::BIcon(wish->icon)});
                return;
            }
            break;
        default:
            break;
    }
    Bubbles::ShowCustom(node, indicator, {Bubbles::BZzz()});
}

void HouseBubbleCreator::OnStart(EntityProducer* producer) {
    if (!producer->GetPlayer()->IsCurrent() || !producer->ViewObject) return;
    if (producer->IsReady()) return;
    SceneObject* node = producer->BubbleNode();
    auto* creature = dynamic_cast<EntityMovingProducer*>(producer);
    Bubbles::StopNodeRoutines(node);
    Bubbles::HideAll(node, !creature);
    if (creature && creature->Charges() == creature->ChargesMax) {
        Bubbles::Hide(Bubbles::ShowCustom(node, {Bubbles::BSmile()}), 3);
    }
}

void HouseBubbleCreator::OnBonusEnd(EntityProducer* producer) {
    // A workshop calls itself idle as soon as it has room for another job.
    if (!producer->IsWorking() && !producer->IsReady()) {
        OnIdle(producer);
        return;
    }
    // The products that are left stay where they are.
    Bubbles::HideShine(producer->BubbleNode());
    ShowBubble(producer);
}

// ---- Plants ----

void HouseBubbleCreator::ShowBubble(EntityPlant* plant) {
    SceneObject* node = plant->BubbleNode();
    if (!plant->GetPlayer()->IsCurrent() || !node) return;
    Bubbles::StopNodeRoutines(node);
    // A tap on it is a tap on the plant.
    if (plant->Fruit) Bubbles::ShowCustom(node, indicator, {Bubbles::BDrop(plant->Fruit->icon)});
}

void HouseBubbleCreator::EntityPlant_OnCollect(EntityPlant* plant) {
    // While fruit is left, the bubble stays.
    if (!plant->GetPlayer()->IsCurrent() || !plant->ViewObject || plant->GotDrop()) return;
    SceneObject* node = plant->BubbleNode();
    Bubbles::StopNodeRoutines(node);
    Bubbles::HideAll(node, true);
}

// ---- Yards ----

void HouseBubbleCreator::ShowBubble(EntityYard* yard) {
    SceneObject* node = yard->BubbleNode();
    if (!yard->GetPlayer()->IsCurrent() || !node) return;
    auto ready = std::ranges::find_if(
        yard->Units, [](const Ref<EntityAnimal>& animal) { return animal && animal->jobs->GotDrop(); });
    if (ready == yard->Units.end()) return Bubbles::Hide(node, indicator);
    if (Bubbles::Get(node, indicator)) return;
    const ItemData* product = (*ready)->jobs->GetDrop().front()->AsItem;
    auto collect = [yard = Ref(yard)] {
        if (yard) yard->Collect();
    };
    if (product) Bubbles::ShowCustom(node, indicator, {Bubbles::BDrop(product->icon, collect)});
}
