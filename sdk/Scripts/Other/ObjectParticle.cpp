#include "sdk/Scripts/Other/ObjectParticle.h"

#include <algorithm>

#include "engine/base/Maths.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"

void ObjectParticle::OnWake() {
    for (SpriteRenderer* renderer : GetObject()->GetComponentsInChildren<SpriteRenderer>())
        Spr.emplace_back(renderer);
}

void ObjectParticle::Start() {
    FloorLevel = std::min(FloorLevel, GetObject()->Position().y);
}

void ObjectParticle::Update() {
    SceneObject* object = GetObject();
    float seconds = ::Time::Delta();
    object->SetLocalPosition(object->LocalPosition() + Speed * seconds);
    object->SetLocalRotation(object->LocalRotation() * Quaternion::Euler(AngleSpeed * seconds));
    Speed = Vector3::Scale(Speed + Gravity * seconds, Drag);
    bool hasBounced = Bounce();

    float alpha = Life > 0 ? Maths::ClampToOne(4 - 4 * Time / Life) : 1;
    for (const Ref<SpriteRenderer>& renderer : Spr) {
        if (renderer) renderer->color = Color::White().WithAlpha(alpha);
    }
    if (Life > 0) {
        if (Time > Life) Destroy(object);
        Time += seconds;
    } else if (hasBounced && Vector3::Dot(Speed, Speed) < 0.01f) {
        Destroy(this);
    }
}

bool ObjectParticle::Bounce() {
    Vector3 place = GetObject()->LocalPosition();
    if (!UseBounce || place.y > FloorLevel || Speed.y >= 0) return false;
    GetObject()->SetLocalPosition({place.x, FloorLevel - 0.005f, place.z});
    Speed = Vector3::Scale(Speed, BounseKoef);
    return true;
}
