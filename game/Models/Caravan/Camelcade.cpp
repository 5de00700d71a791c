#include "game/Models/Caravan/Camelcade.h"

#include "engine/motion/MoveAlong.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "game/Models/Caravan/Carriage.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/EntityCamelcadeStation.h"
#include "sdk/Scripts/User/Player.h"

void Camelcade::Fields(FieldVisitor& fields) {
    Vehicle::Fields(fields);
    fields("defaultSpeed", defaultSpeed)("speedUpSpeed", speedUpSpeed)("Carriages", Carriages);
}

void Camelcade::Init(EntityBase* entity, const EntityData*) {
    Owner = dynamic_cast<EntityCamelcadeStation*>(entity);
    if (!Owner) return;
    // It is away until it has been summoned, and its pay with it.
    SetCarriegesCollider(false);
    for (const Ref<Carriage>& carriage : Carriages) {
        carriage->OnComplete = [this](const SharedRequest& request) { Owner->OnComplete(request); };
    }
    Owner->OnGenerate.Add(this, &Camelcade::InitCarriages);
}

void Camelcade::OnTap() {
    if (Owner && Player::Active()->IsCurrent()) Owner->TakeRewards();
}

// ---- Trips ----

void Camelcade::Send(Handler onReturned) {
    if (!available || !unlocked()) return;
    onReturnOnce = std::move(onReturned);
    IsGoingBack = true;
    speed = defaultSpeed;
    isSpeedUp = false;
    SetCarriagesScale(1);
    GetObject()->SetPosition((*path)[path->count() - 1]);
    Set(path->reverseNodes());
}

void Camelcade::Summon(Handler onReturned, bool speedUp) {
    if (available || !unlocked()) return;
    onReturnOnce = std::move(onReturned);
    IsGoingBack = false;
    isSpeedUp = speedUp;
    speed = speedUp ? speedUpSpeed : defaultSpeed;
    SetCarriagesScale(-1);
    GetObject()->SetPosition((*path)[0]);
    Set(path->nodes);
}

void Camelcade::Set(const Nodes& nodes) {
    MoveAlong::Stop(GetObject());
    PathBegin();
    std::vector<Vector3> points = BezierPath::PointsOf(nodes);
    MoveAlong* trip = MoveAlong::Begin(GetObject(), points, BezierPath::TravelLength(points) / speed, 0.5f);
    trip->onFinished.Add(this, [this] { PathDone(); });
}

void Camelcade::PathBegin() {
    SetCarriegesCollider(false);
    for (const Ref<Carriage>& carriage : Carriages) carriage->Go(isSpeedUp);
    Vehicle::PathBegin();
}

void Camelcade::PathDone() {
    available = !IsGoingBack;
    if (!available) return;
    SetCarriegesCollider(true);
    SetCarriagesScale(1);
    if (collider) collider->SetEnabled(true);
    OnReturn();
}

// ---- Carriages ----

void Camelcade::InitCarriages() {
    for (std::size_t i = 0; i < Carriages.size(); ++i)
        Carriages[i]->Init(i < Owner->requests.size() ? Owner->requests[i] : nullptr);
}

void Camelcade::SetCarriagesScale(float sign) {
    constexpr float size = 0.6f;
    for (const Ref<Carriage>& carriage : Carriages) carriage->SetScale(sign * size, size, size);
}

void Camelcade::SetCarriegesCollider(bool isEnabled) {
    for (const Ref<Carriage>& carriage : Carriages) carriage->MyCollider->SetEnabled(isEnabled);
}
