#include "game/Scripts/Town/Vehicles/Vehicle.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/device/Audio.h"
#include "engine/motion/MoveAlong.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/BoxCollider.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/FloatLinearTweener.h"

namespace {

float YawOf(const Quaternion& rotation) {
    return rotation.EulerAngles().y;
}

Quaternion FacingOnGround(const Vector3& from, const Vector3& to) {
    return Quaternion::Facing({to.x - from.x, 0, to.z - from.z});
}

}  // namespace

void Vehicle::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("path", path)("reversePath", reversePath)("speed", speed)("locale_key", locale_key);
    fields("tiltPower", tiltPower)("tiltPivot", tiltPivot);
    fields("wigglePositionCurve", wigglePositionCurve)("wiggleRotationCurve", wiggleRotationCurve);
    fields("wigglePivot", wigglePivot)("wigglePower", wigglePower);
}

void Vehicle::OnWake() {
    Ref<Vehicle>& first = Vehicles[&GetClass()];
    if (!first) first = this;
    collider = GetComponent<BoxCollider>();
    if (path) {
        GetObject()->SetPosition((*path)[0]);
    } else {
        Log::Error("Path is null");
    }
    if (wigglePivot) originalWigglePosition = wigglePivot->LocalPosition();
}

void Vehicle::OnDisabled() {
    tiltRoutineDone = true;
}

void Vehicle::OnDestroy() {
    auto entry = Vehicles.find(&GetClass());
    if (entry != Vehicles.end() && entry->second == this) Vehicles.erase(entry);
}

// ---- Trips ----

void Vehicle::Send(Handler onReturned) {
    if (!available || !unlocked()) return;
    if (ReturnTime < 0) ReturnTime = Clocks::time + TimeInWay(path->reverseNodes(), 2);
    IsGoingBack = true;
    Extensions::Tell(OnVehicleSent, this);
    onReturnOnce = std::move(onReturned);
    IsPathReversed = !reversePath;
    Set(reversePath ? reversePath->nodes : path->reverseNodes());
}

void Vehicle::Summon(Handler onReturned, int skippedPoints) {
    if (available || !unlocked()) return;
    if (ReturnTime < 0) ReturnTime = Clocks::time + TimeInWay(path->nodes, 1);
    IsGoingBack = false;
    IsPathReversed = false;
    onReturnOnce = std::move(onReturned);
    if (skippedPoints <= 0) return Set(path->nodes);
    int kept = std::clamp(path->count() - skippedPoints, 2, path->count());
    Nodes nodes(path->nodes.end() - kept, path->nodes.end());
    Vector3 first = nodes[0]->Position(), home = nodes.back()->Position();
    if (Vector3::Distance(GetObject()->Position(), home) > Vector3::Distance(first, home))
        GetObject()->SetPosition(first);
    if (UseOrientPath()) GetObject()->SetRotation(FacingOnGround(first, nodes[1]->Position()));
    Set(nodes);
}

void Vehicle::Set(const Nodes& nodes) {
    MoveAlong::Stop(GetObject());
    StopRoutines(this, "StartPathRoutine");
    if (unlocked()) StartRoutine(this, StartPathRoutine(nodes), "StartPathRoutine");
}

int Vehicle::TimeInWay(const Nodes& nodes, int multiplier) const {
    return (RoundEven(BezierPath::TravelLength(BezierPath::PointsOf(nodes)) / speed) + 15) * multiplier;
}

Routine Vehicle::StartPathPrepareRoutine(Nodes) {
    co_return;
}

Routine Vehicle::StartPathRoutine(Nodes nodes) {
    PathBegin();
    bool wasTilting = !tiltRoutineDone;
    ToggleTilt(false);
    if (UseOrientPath()) co_await TurnTowards(nodes.at(1)->Position());
    if (wasTilting) ToggleTilt(true);
    co_await StartPathPrepareRoutine(nodes);

    std::vector<Vector3> points = BezierPath::PointsOf(nodes);
    PathMotion curve(points);
    float seconds = BezierPath::TravelLength(points) / speed;
    int last = int(nodes.size()) - 1;
    float progress = 0;
    while (progress < 1) {
        Vector3 previous = GetObject()->Position();
        float share = PathEasing(0, 1, progress);
        GetObject()->SetPosition(curve.PointAt(share));
        float place = share * float(nodes.size());
        int node = std::min(int(place), last);
        Quaternion hint = Interp(nodes[std::size_t(node)], nodes[std::size_t(std::min(node + 1, last))],
                                 place - float(node));
        OnMove(GetObject(), previous, GetObject()->Position(), hint);
        progress = seconds > 0 ? progress + Time::Delta() / seconds : 1;
        co_await NextFrame();
    }
    PathDone();
}

// Within a second.
Routine Vehicle::TurnTowards(Vector3 point) {
    float start = YawOf(GetObject()->Rotation());
    float turn = Maths::ShortestTurn(start, YawOf(FacingOnGround(GetObject()->Position(), point)));
    for (float share = 0; share < 1;) {
        co_await NextFrame();
        share += Time::Delta();
        GetObject()->SetRotation(Quaternion::Euler(0, start + Maths::ClampToOne(share) * turn, 0));
    }
}

Routine Vehicle::PlaySound(std::string name, float delay, float seconds) {
    co_await Seconds(delay);
    Audio::Playing sound = Audio::Play(name);
    co_await Seconds(seconds);
    Audio::Stop(sound);
}

void Vehicle::PathBegin() {
    available = false;
    if (collider) collider->SetEnabled(false);
}

void Vehicle::PathDone() {
    available = !IsGoingBack;
    if (IsGoingBack) {
        IsGoingBack = false;
        IsPathReversed = false;
        Set(path->nodes);
    } else {
        OnReturn();
        if (collider) collider->SetEnabled(true);
    }
}

void Vehicle::OnReturn() {
    ReturnTime = -1;
    Extensions::Tell(onReturn);
    if (Handler handler = std::exchange(onReturnOnce, {})) handler();
}

Quaternion Vehicle::Interp(const SceneObject* from, const SceneObject* to, float amount) {
    float share = Easing::easeInOutCubic(0, 1, Maths::ClampToOne(amount));
    return Quaternion::Slerp(from->Rotation(), to->Rotation(), share);
}

// ---- Leaning and bobbing ----

void Vehicle::ToggleTilt(bool isOn) {
    if (isOn == !tiltRoutineDone) return;
    if (isOn) {
        StartRoutine(this, TiltRoutine(), "TiltRoutine");
    } else {
        StopRoutines(this, "TiltRoutine");
        tiltRoutineDone = true;
        tiltPivot->SetLocalRotation({});
    }
}

Routine Vehicle::TiltRoutine() {
    tiltRoutineDone = false;
    float yaw = YawOf(GetObject()->LocalRotation());
    while (true) {
        float present = YawOf(GetObject()->LocalRotation());
        mAngle += Maths::ShortestTurn(present, yaw) * tiltPower;
        yaw = present;
        mAngle = SpringLerp(mAngle, 0, 5, Time::Delta());
        tiltPivot->SetLocalRotation(Quaternion::Euler(0, 0, -mAngle));
        co_await NextFrame();
    }
}

float Vehicle::SpringLerp(float from, float to, float strength, float deltaTime) {
    float share = Maths::ClampToOne(strength * 0.001f);
    for (int left = RoundEven(std::min(deltaTime, 1.0f) * 1000); left > 0; --left)
        from += share * (to - from);
    return from;
}

void Vehicle::ToggleWiggle(bool isOn) {
    if (!wiggleTweener) {
        wiggleTweener = GetObject()->AddComponent<FloatLinearTweener>();
        wiggleTweener->Set(0, 0, 1, 0.5f, 0.5f, [this](float phase) { ApplyWiggle(phase); });
    }
    wiggleTweener->to = isOn ? 1 : 0.5f;
    wiggleTweener->onFinished = {};
    if (isOn) {
        wiggleTweener->onFinished = [tweener = wiggleTweener](bool wasForward) {
            wasForward ? tweener->PlayReverse() : tweener->PlayForward();
        };
    }
    wiggleTweener->PlayForward();
}

void Vehicle::ApplyWiggle(float phase) {
    wigglePivot->SetLocalPosition(originalWigglePosition +
                                  Vector3(0, wigglePositionCurve.Evaluate(phase) * wigglePower, 0));
    wigglePivot->SetLocalRotation(Quaternion::Euler(0, 0, wiggleRotationCurve.Evaluate(phase) * wigglePower));
}
