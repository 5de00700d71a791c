#include "game/Scripts/GUI/HUD.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/Pool.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/ParticleRenderer.h"
#include "game/Scripts/GUI/DropContainer.h"
#include "game/Scripts/GUI/PeopleIndicator.h"
#include "game/Scripts/GUI/StorageIndicator.h"
#include "game/Scripts/GUI/UIItemCountSlider.h"
#include "game/Scripts/GUI/Windows/UIHintInterface.h"
#include "game/Scripts/Particles/AttractedParticles.h"
#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/User/Player.h"

namespace {

// So many particles on their way halve the next burst.
constexpr int crowd = 80;

// Before the town's camera, where the interface would show the point.
Vector3 ToPlane(const Vector3& position) {
    const Camera* camera = Camera::Main();
    return camera ? DropContainer::GetCameraPoint(camera->WorldToScreen(position)) : position;
}

}  // namespace

void HUD::IndicatorLink::Fields(FieldVisitor& fields) {
    fields("ItemID", ItemID)("Indicator", Indicator);
}

void HUD::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("particlePrefab", particlePrefab)("links", links);
    fields("storageIndicatorList", storageIndicatorList)("people", people);
}

void HUD::OnWake() {
    current.TakeLatest(this);
    itemAnimCount.resize(std::size_t(ItemDatabase::instance()->maxID() + 1));
    storageIndicatorList->Clear();
    for (const auto& storage : Player::Current()->Items->Storages) {
        auto indicator = storageIndicatorList->Cell<StorageIndicator>(int(storageIndicators.size()));
        indicator->Init(storage->StorageName.tag);
        storageIndicators.emplace_back(indicator);
    }
    Player::OnLoaded.Add(this, &HUD::OnLoaded);
    Population::OnValuesGlobalChanged.Add(this, &HUD::OnPopulation);
    people->GetComponent<Button>()->onClick.Add(this, [] { GUIManager::OpenWindow<UIHintInterface>(); });
}

Ref<ResourceIndicator> HUD::GetIndicator(int id) const {
    auto link = std::ranges::find(links.rbegin(), links.rend(), id, &IndicatorLink::ItemID);
    if (link != links.rend()) return link->Indicator;
    const PlayerItems& items = *Player::Current()->Items;
    for (std::size_t i = 0; i < storageIndicators.size(); ++i) {
        if (items.Storages[i].get() == items.GetStorage(id)) return storageIndicators[i];
    }
    return nullptr;
}

void HUD::OnLoaded(Player* player, bool) {
    if (!player->IsCurrent()) return;
    for (const IndicatorLink& link : links) {
        link.Indicator->SetValue(player->Items->ItemCount(link.ItemID));
        if (auto bar = link.Indicator->GetComponent<UIItemCountSlider>()) bar->Init();
    }
    OnPopulation(player->Population);
}

void HUD::OnPopulation(Population* population) {
    if (population == Player::Current()->Population) people->SetValue(population->population());
}

void HUD::Refresh(int id) {
    auto counter = GetIndicator(id);
    if (!counter) return;
    int amount = Player::Current()->Items->ItemCount(id);
    counter->SetTargetValue(amount, 0);
    counter->SetValue(amount);
}

// ---- Gains ----

SceneObject* HUD::SetupResourceParticles(int id, const Vector3& position, int addedAmount,
                                         int currentAmount) {
    const ItemData* row = ItemDatabase::instance()->Item(id);
    auto counter = row ? GetIndicator(id) : nullptr;
    if (!counter) return nullptr;
    AttractedParticles* particles = SpawnResourceParticle(position, row->icon);
    float particleMultiplier = float(crowd) / float(particleCount + crowd);
    int shown = int(std::ceil(particleMultiplier * float(addedAmount)));
    ++itemAnimCount[std::size_t(id)];
    if (targetCounts[counter]++ == 0) counter->AnimationStart();
    particles->Set(
        counter->target(), {}, addedAmount, [=, this] { OnHit(*counter, currentAmount); },
        [=, this] { OnLastHit(*counter, id, currentAmount, shown); }, {}, 1, particleMultiplier,
        id == ItemDatabase::instance()->expId());
    particleCount += shown;
    return particles->GetObject();
}

void HUD::OnHit(ResourceIndicator& counter, int amount) {
    counter.Pulse();
    counter.SetTargetValue(amount, 1);
    counter.ValueTweenProgress();
}

void HUD::OnLastHit(ResourceIndicator& counter, int id, int currentAmount, int shown) {
    counter.FinalPulse();
    bool isLast = --itemAnimCount[std::size_t(id)] <= 0;
    counter.SetTargetValue(isLast ? Player::Current()->Items->ItemCount(id) : currentAmount, 1);
    counter.ValueTweenProgress();
    if (--targetCounts[&counter] <= 0) counter.AnimationEnd();
    particleCount -= shown;
    OnAnimationEnd(id);
}

// ---- Losses ----

SceneObject* HUD::SetupResourceParticles(int id, const Vector3& position, int removedAmount) {
    const ItemData* row = ItemDatabase::instance()->Item(id);
    if (!row || removedAmount == 0) return nullptr;
    if (id != Item::CoinID()) {
        AttractedParticles* particles = SpawnResourceParticle(position, row->icon);
        particles->Set(nullptr, {}, removedAmount, {}, {}, {}, 1, 1, false);
        return particles->GetObject();
    }
    auto counter = GetIndicator(id);
    AttractedParticles* particles =
        SpawnResourceParticle(DropContainer::GetCameraPoint(counter->target()), row->icon);
    int steps = particles->Set(
        nullptr, position, removedAmount, {}, {}, [counter] { counter->ValueTweenProgress(); }, 1, 1, false);
    counter->SetTargetValue(Player::Current()->Items->ItemCount(id), steps);
    return particles->GetObject();
}

void HUD::ShowResourceDrop(SceneObject* worldObject, const ItemList& items) {
    for (const SharedItem& item : items) {
        SetupResourceParticlesToWorldPoint(item->id(), worldObject->Position(), item->Count);
    }
}

// ---- Before the town ----

void HUD::SetupResourceParticlesToWorldPoint(int id, const Vector3& position, int addedAmount,
                                             int currentAmount) {
    Follow(SetupResourceParticles(id, ToPlane(position), addedAmount, currentAmount), position);
}

void HUD::SetupResourceParticlesToWorldPoint(int id, const Vector3& position, int removedAmount) {
    Follow(SetupResourceParticles(id, ToPlane(position), removedAmount), position);
}

// The routine belongs to the particles, so that it ends when they return to their pool.
void HUD::Follow(SceneObject* particles, const Vector3& position) {
    if (particles)
        StartRoutine(particles->GetComponent<AttractedParticles>(), FollowRoutine(particles, position));
}

Routine HUD::FollowRoutine(Ref<SceneObject> particles, Vector3 position) {
    while (true) {
        particles->SetPosition(ToPlane(position));
        co_await NextFrame();
    }
}

AttractedParticles* HUD::SpawnResourceParticle(const Vector3& position, const Sprite* icon) {
    Ref<SceneObject> object = Pools::Get("particles")->Spawn(particlePrefab);
    object->SetPosition(position);
    object->GetComponent<ParticleRenderer>()->sprite = icon;
    return object->GetComponent<AttractedParticles>();
}
