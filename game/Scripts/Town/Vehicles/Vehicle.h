#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Static.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Easing.h"
#include "engine/scene/Routine.h"
#include "game/Scripts/Town/Vehicles/BezierPath.h"

class BoxCollider;
class FloatLinearTweener;

// Travels a route out of town and back. The route's last node is its home, where it can be sent off; the
// first is the far end, from which it can be summoned.
class Vehicle : public Component {
public:
    using Handler = std::function<void()>;
    using Nodes = BezierPath::Nodes;

    inline static Static<Event<Vehicle*>> OnVehicleSent;
    // The first of each class.
    inline static Static<std::map<const ClassInfo*, Ref<Vehicle>>> Vehicles;

    Ref<BezierPath> path;
    // The way out; without it the path is travelled backwards.
    Ref<BezierPath> reversePath;
    // Units of the world in a second.
    float speed = 5;
    // It is at home and can be sent off.
    bool available = false;
    std::string locale_key = "vehicle";
    // At each homecoming.
    Event<> onReturn;
    // When it is due home, on the game's clock; -1 is unknown. Its owner may set it before sending.
    std::int64_t ReturnTime = -1;
    Easing::EaseFunction PathEasing = Easing::easeInOutSine;

    // ---- Leaning into turns ----
    // Degrees for each degree of the turn.
    float tiltPower = 15;
    Ref<SceneObject> tiltPivot;
    // ---- Bobbing, height and roll over the phase from 0 to 1 ----
    AnimationCurve wigglePositionCurve;
    AnimationCurve wiggleRotationCurve;
    Ref<SceneObject> wigglePivot;
    float wigglePower = 0.15f;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnDisabled() override;
    void OnDestroy() override;

    virtual bool unlocked() const { return true; }
    // It turns towards its way before it sets off.
    virtual bool UseOrientPath() const { return true; }

    // Out and back. The handler is called once, at the homecoming.
    virtual void Send(Handler onReturned = {});
    // Home from the far end, or from so many nodes later.
    void Summon(Handler onReturned = {}, int skippedPoints = 0);
    virtual void Set(const Nodes& nodes);
    // About how many seconds the route takes.
    int TimeInWay(const Nodes& nodes, int multiplier) const;

    void ToggleTilt(bool isOn);
    void ToggleWiggle(bool isOn);
    // The same whatever the frame rate.
    static float SpringLerp(float from, float to, float strength, float deltaTime);
    // The turn between two nodes.
    static Quaternion Interp(const SceneObject* from, const SceneObject* to, float amount);
    static std::array<float, 4> Q2V4(const Quaternion& turn) { return {turn.x, turn.y, turn.z, turn.w}; }

protected:
    virtual void OnReturn();
    // Before each trip, when the vehicle has turned.
    virtual Routine StartPathPrepareRoutine(Nodes nodes);
    // At each step. Kinds that aren't turned by their path turn by the hint.
    virtual void OnMove(SceneObject*, const Vector3&, const Vector3&, const Quaternion&) {}
    virtual void PathBegin();
    virtual void PathDone();
    // So many seconds of it, after the delay.
    static Routine PlaySound(std::string name, float delay, float seconds);

    Ref<BoxCollider> collider;
    // The way out of a trip out and back.
    bool IsGoingBack = false;
    // ... which leads backwards along the path.
    bool IsPathReversed = false;
    Handler onReturnOnce;
    // The present lean in degrees.
    float mAngle = 0;
    bool tiltRoutineDone = true;

private:
    Routine StartPathRoutine(Nodes nodes);
    Routine TurnTowards(Vector3 point);
    Routine TiltRoutine();
    void ApplyWiggle(float phase);

    Ref<FloatLinearTweener> wiggleTweener;
    Vector3 originalWigglePosition;
};
