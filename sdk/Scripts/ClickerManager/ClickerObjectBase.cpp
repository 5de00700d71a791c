#include "sdk/Scripts/ClickerManager/ClickerObjectBase.h"

#include "engine/base/Fields.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/scene/Pool.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

SceneObject* ClickerObjectBase::PlayPuff(const Vector3& position, const std::string& effect) {
    Pool* particles = Pools::Get("particles");
    SceneObject* puff = particles->Spawn(effect);
    if (!puff) return nullptr;
    puff->SetPosition(position);
    for (ParticleEffect* part : puff->GetComponentsInChildren<ParticleEffect>(true)) part->Play(false);
    particles->Despawn(puff, 4);
    return puff;
}

SceneObject* ClickerObjectBase::PlayPuff() const {
    return PlayPuff(GetObject()->Position(), "Puff");
}

void ClickerObjectBase::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("cldr", cldr)("isClickable", isClickable);
}

void ClickerObjectBase::OnWake() {
    GetObject()->layer = LayersManager::clickerLayer;
    initialScale = GetObject()->LocalScale();
    SetIsClickable(isClickable);
    Map::OnDragFinalize.Add(this, [this](MapObject*) { MakeWay(); });
    MapObject::OnAllCollidersActivated.Add(this, &ClickerObjectBase::MakeWay);
}

// For a building that was put down on it, but not while that is still in the player's hand.
void ClickerObjectBase::MakeWay() {
    Vector3 place = GetObject()->Position();
    bool isFlying = place.y > 0.1f;
    if (GetObject()->IsActiveInScene() && !isFlying && !Map::IsDragging())
        GetObject()->SetPosition(Map::FindOpenGround(place));
}

void ClickerObjectBase::SetIsClickable(bool value) {
    isClickable = value;
    if (cldr) cldr->SetEnabled(value);
}

void ClickerObjectBase::OnInit() {
    SetIsClickable(false);
    Tween* growth = TweenScaleMulti::Begin(GetObject(), 0.3f, initialScale, {{0, 0, 0}, {1, 1, 1}});
    growth->onFinished.Add(this, [this] { SetIsClickable(true); });
}

void ClickerObjectBase::OnCollected() {
    SetIsClickable(false);
    TweenScaleMulti::Begin(
        GetObject(), 0.5f, GetObject()->LocalScale(),
        {{1, 1, 1}, {1.2f, 0.9f, 1.2f}, {1.15f, 0.95f, 1.15f}, {1.1f, 1.1f, 1.1f}, {1, 1, 1}, {0, 0, 0}});
    Vanish(0.5f, 1);
}

void ClickerObjectBase::Vanish(float puffAfter, float goneAfter) {
    Extensions::CallTimeout(
        this, [this] { PlayPuff(); }, puffAfter);
    DespawnIn(goneAfter);
}

void ClickerObjectBase::DespawnIn(float seconds) {
    Pool* pool = Pools::Find("clickers");
    if (!pool || !pool->Despawn(GetObject(), seconds)) Destroy(GetObject(), seconds);
}

void ClickerObjectBase::Reset() {
    cldr = GetObject()->GetComponentInChildren<BoxCollider>(true);
    if (!cldr) cldr = GetObject()->AddComponent<BoxCollider>();
}
