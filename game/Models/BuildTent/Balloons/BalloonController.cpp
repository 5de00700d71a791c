#include "game/Models/BuildTent/Balloons/BalloonController.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/LineRenderer.h"
#include "sdk/Scripts/Other/ObjectParticle.h"

namespace {

// In units a second, right beside the middle of the tent.
constexpr float blast = 5;
constexpr float lift = 1.5f;

// Away from the middle and up, less the further off it is.
Vector3 BlownFrom(const TentGenerator& tent, const Vector3& place) {
    constexpr float upwards = 2;
    Vector3 way = place - (tent.GetObject()->Position() - Vector3::Up() * upwards);
    float reach = 3 * tent.Size().Length();
    return way.Normalised() * (blast * std::max(0.0f, 1 - way.Length() / reach));
}

}  // namespace

void BalloonController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Rnd", Rnd);
}

void BalloonController::OnWake() {
    if (!Rnd) Rnd = GetObject()->GetComponentInChildren<LineRenderer>(true);
}

void BalloonController::PlayDestroy(TentGenerator* owner) {
    auto* flight = GetObject()->AddComponent<ObjectParticle>();
    flight->Life = Random::Range(3.5f, 6.0f);
    flight->Speed = BlownFrom(*owner, GetObject()->Position());
    flight->Gravity = Vector3::Up() * lift;
    if (Rnd) StartRoutine(this, ShrinkString());
}

Routine BalloonController::ShrinkString() {
    float width = Rnd->width;
    for (float time = 0; time < 3; time += Time::Delta()) {
        Rnd->width = width * (1 - time / 5);
        co_await NextFrame();
    }
    Rnd->width = 0;
}
