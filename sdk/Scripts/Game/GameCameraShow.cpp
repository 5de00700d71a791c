#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/View.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GUIVignette.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/MapObject.h"

// The camera's own ways: to a point, along with something that moves, and its shaking.
namespace {

constexpr float arrived = 0.25f;  // squared
constexpr float secondsPerUnit = 0.25f;
constexpr float freeDistance = 10;
// Before the player's own zoom comes back: the tap that ended the show may begin another.
constexpr float returnDelay = 0.15f;

// How far a widget sticks out of the screen, with half of its size as margin.
Vector2 Overhang(const RectangleNode* rectangle) {
    WidgetFrame frame = rectangle->Frame();
    Rect rect = rectangle->GetRect();
    Vector2 low = frame.ToScreen(rect.Min()), high = frame.ToScreen(rect.Max());
    Vector2 margin = {std::abs(high.x - low.x) / 2, std::abs(high.y - low.y) / 2};
    Vector2 place = frame.ToScreen({0, 0});
    Vector2 inside{Maths::Clamp(place.x, margin.x, View::Size().x - margin.x),
                   Maths::Clamp(place.y, margin.y, View::Size().y - margin.y)};
    return place - inside;
}

}  // namespace

// ---- Geometry ----

Vector3 GameCamera::GetCameraPosition(const Vector3& point) const {
    return {point.x - point.y / heightPerCell, 0, point.z - point.y / heightPerCell};
}

Vector3 GameCamera::GetHeightOffset(float height) const {
    return {-height / heightPerCell, 0, -height / heightPerCell};
}

Vector3 GameCamera::GetCenterOffset(const MapObject* object) const {
    return object ? GetHeightOffset(object->MapSize().y * 0.5f) : Vector3();
}

bool GameCamera::GetCenterPoint(const Objects& objects, Vector3& point) {
    Vector3 sum;
    int count = 0;
    for (const Ref<SceneObject>& object : objects) {
        if (!object) continue;
        sum += object->Position();
        ++count;
    }
    if (count == 0) return false;
    point = sum / float(count);
    point.y = 0;
    return true;
}

Vector3 GameCamera::OffsetOf(const Objects& targets) const {
    Vector3 sum;
    int count = 0;
    for (const Ref<SceneObject>& object : targets) {
        if (auto mapObject = object ? object->GetComponent<MapObject>() : nullptr) {
            sum += GetCenterOffset(mapObject);
            ++count;
        }
    }
    if (count > 0) return sum / float(count);
    auto collider = targets.size() == 1 && targets[0] ? targets[0]->GetComponent<BoxCollider>() : nullptr;
    return collider ? GetHeightOffset(collider->size.y * 0.5f) : Vector3();
}

// ---- Control ----

void GameCamera::TakeControl() {
    followed.clear();
    // A zoom on its way goes on, or the town would stay as near as it is.
    float goal = ZoomGoal();
    Unblock(this);
    StopRoutines(this);
    // Nobody is left to end a shake.
    shakeOffset = {};
    shakeFadeDone = true;
    if (show) EndShow();
    if (goal != _zoom) Zoom(goal);
}

void GameCamera::BeginShow() {
    Block(this, GetRestrictions(this) | Restrictions::Move);
    show = true;
}

void GameCamera::Approach(const Vector3& goal, float share) {
    shownPoint += (goal - shownPoint) * Maths::ClampToOne(share);
    PlaceCamera();
}

void GameCamera::Arrive() {
    Block(this, GetRestrictions(this) & ~Restrictions::Move);
    StartInput();
}

void GameCamera::EndShow() {
    scrollOffset = shownPoint;
    show = false;
}

// ---- To a point ----

void GameCamera::Show(const Vector3& point, ShowEventHandler callback, float duration) {
    TakeControl();
    StartRoutine(this, ShowRoutine(GetCameraPosition(point), std::move(callback), duration));
}

void GameCamera::Show(const MapObject* object, ShowEventHandler callback, float duration) {
    if (object)
        Show(object->GetObject()->Position() + GetCenterOffset(object), std::move(callback), duration);
}

void GameCamera::Show(const RectangleNode* rectangle) {
    Vector2 sticksOut = rectangle ? Overhang(rectangle) : Vector2();
    if (sticksOut == Vector2(0, 0)) return;
    if (isOrthographic()) return Show(ScreenPointToNavCoord(sticksOut + View::Size() / 2));
    // In perspective the widget doesn't keep step with the ground, so each step looks for it again.
    Show(Vector3(), [this, widget = Ref(rectangle)](Vector3& point) {
        Vector2 overhang = widget ? Overhang(widget) : Vector2();
        if (overhang == Vector2(0, 0)) return false;
        point = ScreenPointToNavCoord(overhang + View::Size() / 2);
        return true;
    });
}

void GameCamera::ShowInstant(const Vector3& point) {
    TakeControl();
    scrollOffset = point;
    PlaceCamera();
    StartInput();
}

Routine GameCamera::ShowRoutine(Vector3 point, ShowEventHandler callback, float duration) {
    BeginShow();
    co_await NextFrame();
    auto distance = [&] { return (point - shownPoint).SquaredLength(); };
    if (duration <= 0)
        duration = showDuration + secondsPerUnit * std::max(0.0f, std::sqrt(distance()) - freeDistance);
    for (float progress = 0; progress < 1 && distance() > arrived;) {
        co_await EndOfFrame();
        bool isWanted = !callback;
        // When it fails, the town must still get its input back.
        if (callback) Hooks::Guard("A view's target", this, [&] { isWanted = callback(point); });
        if (!isWanted) break;
        point.y = 0;
        progress += Time::Delta() / duration;
        Approach(point, showApproachCurve.Evaluate(Maths::ClampToOne(progress)));
    }
    EndShow();
    Arrive();
    onCameraReach();
}

// ---- Along with something ----

void GameCamera::Follow(SceneObject* object) {
    Follow(Objects{object});
}

void GameCamera::Follow(const Objects& objects) {
    TakeControl();
    followed = objects;
    StartRoutine(this, FollowRoutine(objects));
}

void GameCamera::StopFollow() {
    if (followed.empty()) return;
    show = false;
    TakeControl();
    StartInput();
    // Last, as whoever hears it may show something else.
    OnStopFollow();
}

void GameCamera::ClearTarget() {
    followed.clear();
    target = nullptr;
}

Routine GameCamera::FollowRoutine(Objects targets) {
    Vector3 centre;
    // One alone may fly.
    auto locate = [&] {
        bool isThere = GetCenterPoint(targets, centre);
        if (isThere && targets.size() == 1) centre = GetCameraPosition(targets[0]->Position());
        return isThere;
    };
    if (!locate()) {
        StartInput();
        co_return;
    }
    BeginShow();
    Vector3 offset = OffsetOf(targets);
    co_await NextFrame();
    float length = Vector3::Distance(shownPoint, centre + offset);
    float duration = showDuration + secondsPerUnit * std::max(0.0f, length - freeDistance);
    bool isReached = false, hasWindow = false, isLetGo = false;
    float progress = 0;
    co_await EndOfFrame();
    while (locate()) {
        Vector3 goal = centre + offset;
        // Whoever was tapped walks on when his window closes.
        bool hadWindow = std::exchange(hasWindow, GUIManager::AnyWindowsOpened(false, true));
        isLetGo = isLetGo || (hadWindow && !hasWindow);
        if (progress >= 1 || (goal - shownPoint).SquaredLength() < arrived) {
            if (!isReached) {
                isReached = true;
                Arrive();
                onCameraReach();
            }
            if ((isLetGo || !Pointer::Fingers().empty()) && !IsRestricted(Restrictions::Map)) break;
        }
        progress = std::min(1.0f, progress + Time::Delta() / duration);
        Approach(goal, progress < 1 ? showApproachCurve.Evaluate(progress) : Time::Delta() * 5);
        co_await EndOfFrame();
    }
    followed.clear();
    EndShow();
    if (!isReached) Arrive();
    OnStopFollow();
}

// ---- Leading the player to an object ----

void GameCamera::ShowObject(SceneObject* object, Object* owner, bool showVignette,
                            const Vector3& pointerOffset, bool returnZoom) {
    // The one before ends first, with its own owner.
    if (target) ClickTarget();
    showOwner = owner ? owner : this;
    GUIManager::CloseAllWindows(true);
    if (FloatingGUI::GetTarget(showOwner) != object) {
        bool hasOffset = pointerOffset.SquaredLength() >= 1e-10f;
        Vector3 offset = hasOffset ? pointerOffset : Vector3::Up();
        if (auto view = object ? object->GetComponent<EntityView>() : nullptr) {
            FloatingGUI::ArrowShow(showOwner, view->Entity.Get(), offset);
        } else {
            FloatingGUI::ArrowShow(showOwner, object, offset);
        }
    }
    FloatingGUI::SetVisible(showOwner, true);
    target = object;
    if (!object) return;
    if (returnZoom) zoomBeforeShow = ZoomGoal();
    Allow(showOwner, Restrictions::None, {}, {object});
    OnClick.Add(this, &GameCamera::OnClickAnywhere);
    OnStopFollow.Add(this, &GameCamera::ClickTarget);
    Follow(object);
    if (auto collider = object->GetComponent<BoxCollider>()) {
        Vector3 size = collider->WorldBounds().Size();
        Zoom(0.035f * (size.x + size.z));
    } else {
        Zoom(ZoomLevel::Close);
    }
    if (showVignette) GUIVignette::Show(1);
}

void GameCamera::ClickTarget() {
    OnStopFollow.Remove(this, &GameCamera::ClickTarget);
    OnClick.Remove(this, &GameCamera::OnClickAnywhere);
    Disallow(showOwner ? showOwner.Get() : this);
    float ownZoom = std::exchange(zoomBeforeShow, -1);
    if (ownZoom >= 0) Zoom(ownZoom, false, returnDelay);
    GUIVignette::Hide(1);
    FloatingGUI::Hide(showOwner);
    FloatingGUI::SetVisible(showOwner, false);
    target = nullptr;
    showOwner = nullptr;
}

void GameCamera::OnClickAnywhere(SceneObject*) {
    FloatingGUI::SetVisible(showOwner, false);
    if (!IsRestricted(Restrictions::Clicks)) ClickTarget();
}

// ---- Shaking ----

void GameCamera::SetCameraShake(float force, bool stack, float duration) {
    if (!current) return;
    current->shakeEndTime = Time::Now() + duration;
    if (!stack) current->InterruptShakeRoutines();
    StartRoutine(current, current->CameraShake(force), "CameraShake");
}

void GameCamera::InterruptShakeRoutines() {
    StopRoutines(this, "CameraShakeFadeAway");
    StopRoutines(this, "CameraShake");
    shakeFadeDone = true;
}

Routine GameCamera::CameraShake(float force) {
    while (Time::Now() < shakeEndTime) {
        float moment = float(Time::Now()) * force;
        Vector3 aim(Maths::PerlinNoise(0, moment) * 0.1f - 0.05f, 0,
                    Maths::PerlinNoise(moment, moment) * 0.1f - 0.05f);
        shakeOffset += (aim - shakeOffset) * Maths::ClampToOne(Time::Delta() * force);
        co_await NextFrame();
    }
    if (shakeFadeDone) StartRoutine(this, CameraShakeFadeAway(), "CameraShakeFadeAway");
}

Routine GameCamera::CameraShakeFadeAway() {
    shakeFadeDone = false;
    while (shakeOffset.SquaredLength() > 0.001f) {
        shakeOffset = shakeOffset * (1 - Maths::ClampToOne(Time::Delta()));
        co_await NextFrame();
    }
    shakeFadeDone = true;
    shakeOffset = {};
}

void GameCamera::Shake() {
    StopRoutines(this, "ShakeRoutine");
    StartRoutine(this, ShakeRoutine(), "ShakeRoutine");
}

Routine GameCamera::ShakeRoutine() {
    for (double end = Time::Now() + 0.33; Time::Now() < end;) {
        float angle = Random::Range(0.0f, 2 * Maths::PI);
        shakeOffset = {0.25f * std::cos(angle), 0.25f * std::sin(angle), 0};
        for (int step = 0; step < 3; ++step) co_await NextPhysicsStep();
    }
    co_await NextPhysicsStep();
    shakeOffset = {};
}
