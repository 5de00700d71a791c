#include "sdk/Scripts/Bubbles/HouseBubbleCreator.h"

#include <set>

#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Entities/Behaviours/EntityMovingProducer.h"
#include "sdk/Scripts/Entities/Behaviours/EntityPlant.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairableProducer.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* indicator = "ind";

// What can be tapped to take one kind of product.
Ref<Bubble> MakeDrop(EntityProducer* producer, const SharedDrop& drop) {
    Ref<IconBubble> bubble = Bubbles::BDrop(drop->AsItem->icon);
    if (!bubble) return nullptr;
    bubble->onClick = [producer = Ref<EntityProducer>(producer), drop, bubble] {
        if (producer && producer->TryCollect(drop)) Bubbles::HideBubble(bubble);
    };
    return bubble;
}

Routine Timeout(Ref<EntityProducer> producer) {
    co_await Seconds(1);
    if (producer) HouseBubbleCreator::ChangeBubble(producer);
}

Routine WaitAndShowBubble(float seconds, Ref<EntityPlant> plant) {
    co_await Seconds(seconds);
    if (plant) HouseBubbleCreator::ShowBubble(plant);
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
    Bubbles::BubbleList bubbles;
    std::set<int> seen;
    for (const SharedDrop& drop : drops) {
        if (drop->AsItem && seen.insert(drop->ID).second) bubbles.push_back(MakeDrop(producer, drop));
    }
    // Each tap that finds the storage full comes here again.
    Bubbles::Hide(node, indicator);
    Bubbles::ShowCustom(node, indicator, 2, bubbles);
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
    EntityCategory category = producer->EntityData()->Category();
    if (category == EntityCategory::House || category == EntityCategory::Farm) return;
    auto* creature = dynamic_cast<EntityMovingProducer*>(producer);
    if (!creature || category != EntityCategory::Clicker) {
        Bubbles::ShowCustom(node, indicator, {Bubbles::BZzz()});
    } else if (const ItemData* wish = creature->Request ? creature->Request->Data() : nullptr) {
        Bubbles::ShowCustom(node, indicator, {Bubbles::BIcon(wish->icon)});
    }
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
    Bubbles::HideAll(producer->BubbleNode(), false);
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
    if (!plant->GetPlayer()->IsCurrent() || !plant->ViewObject) return;
    SceneObject* node = plant->BubbleNode();
    Bubbles::StopNodeRoutines(node);
    Bubbles::HideAll(node, true);
    StopRoutines(plant->ViewObject);
    if (plant->GotDrop()) StartRoutine(plant->ViewObject, WaitAndShowBubble(1, plant));
}
