#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/base/Rect.h"
#include "engine/base/Time.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/View.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/FloatingElement.h"
#include "game/Scripts/GUI/FloatingGUI.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GUIVignette.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/MapObject.h"

// The camera's own ways: to a point, along with something that moves, and its shaking.
namespace {

constexpr float arrived = 0.25f;  // squared
constexpr float secondsPerUnit = 0.25f;
constexpr float freeDistance = 10;
// In shares of the screen, from the bottom left: beside the shop, and between what is said and a window
// below.
constexpr Rect besideWindows{0.25f, 0.15f, 0.5f, 0.5f};
// With room for an arrow above it.
constexpr Rect withinButtons{0.1f, 0.04f, 0.8f, 0.81f};
// Of an arrow that is all on the screen. The bars above lie behind it.
constexpr float highestTip = 0.88f;
// Some more than needed, as a show ends a little before its goal.
constexpr float spareWay = 0.05f;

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
    if (goal != _zoom) Zoom(goal);
}

void GameCamera::EndShow() {
    Block(this, GetRestrictions(this) & ~Restrictions::Move);
    StartInput();
}

void GameCamera::Approach(const Vector3& goal, float share) {
    scrollOffset += (goal - scrollOffset) * Maths::ClampToOne(share);
    ApplyCurrentShake();
}

// ---- To a point ----

void GameCamera::Show(const Vector3& point, ShowEventHandler callback, float duration) {
    TakeControl();
    // What nobody borrows the view for, the player goes to himself.
    if (!borrower) work.reset();
    StartRoutine(this, ShowRoutine(GetCameraPosition(point), std::move(callback), duration));
}

void GameCamera::Show(const MapObject* object, ShowEventHandler callback, float duration) {
    if (object)
        Show(object->GetObject()->Position() + GetCenterOffset(object), std::move(callback), duration);
}

void GameCamera::Show(const RectangleNode* rectangle) {
    if (!rectangle || Overhang(rectangle) == Vector2(0, 0)) return;
    Show(Vector3(), [this, widget = Ref(rectangle)](Vector3& point) {
        Vector2 overhang = widget ? Overhang(widget) : Vector2();
        if (overhang == Vector2(0, 0)) return false;
        point = ScreenPointToNavCoord(overhang + View::Size() / 2);
        return true;
    });
}

void GameCamera::ShowUnlessSeen(const Vector3& point) {
    if (!IsWellSeen(point)) Show(point);
}

bool GameCamera::IsWellSeen(const Vector3& point) const {
    bool isAlone = !GUIManager::AnyWindowsOpened(true, false);
    Vector2 place(ownCamera->WorldToScreen(point)), size = View::Size();
    return (isAlone ? withinButtons : besideWindows).Contains({place.x / size.x, place.y / size.y});
}

void GameCamera::ShowInstant(const Vector3& point) {
    TakeControl();
    GetObject()->SetPosition(point + cameraOffset);
    scrollOffset = point;
    show = false;
    StartInput();
}

Routine GameCamera::ShowRoutine(Vector3 point, ShowEventHandler callback, float duration) {
    Block(this, GetRestrictions(this) | Restrictions::Move);
    show = true;
    co_await NextFrame();
    // Or the border would take the view back in the end.
    point = WithinBorders(point);
    auto distance = [&] { return (point - scrollOffset).SquaredLength(); };
    if (duration <= 0)
        duration = showDuration + secondsPerUnit * std::max(0.0f, std::sqrt(distance()) - freeDistance);
    for (float progress = 0; progress < 1 && distance() > arrived;) {
        co_await EndOfFrame();
        bool isWanted = !callback;
        // When it fails, the town must still get its input back.
        if (callback) Hooks::Guard("A view's target", this, [&] { isWanted = callback(point); });
        if (!isWanted) break;
        point.y = 0;
        point = WithinBorders(point);
        progress += Time::Delta() / duration;
        Approach(point, showApproachCurve.Evaluate(Maths::ClampToOne(progress)));
    }
    show = false;
    EndShow();
    onCameraReach();
}

// ---- Back to the player's own view ----

void GameCamera::BorrowView(Object* newBorrower) {
    // Of several in a row, the first knows it.
    if (!work) {
        work = {ZoomGoal(), scrollOffset};
        borrower = nullptr;
    }
    if (!borrower) borrower = newBorrower;
}

bool GameCamera::BorrowUnlessSeen(const SceneObject* object, Object* newBorrower) {
    bool isSeen = IsWellSeen(object->Position());
    // Perhaps only because somebody else has led the view there.
    if (!isSeen || work) BorrowView(newBorrower);
    return isSeen;
}

void GameCamera::FollowUnlessSeen(SceneObject* object, Object* newBorrower) {
    if (IsLed() && !BorrowUnlessSeen(object, newBorrower)) Follow(object);
}

void GameCamera::ReturnView(const Object* owner) {
    if (borrower == owner) borrower = nullptr;
}

void GameCamera::StayHere() {
    work.reset();
    borrower = nullptr;
}

bool GameCamera::HandRests() const {
    return Time::Now() >= restBegin;
}

void GameCamera::GiveViewBack() {
    bool isBusy = target || !Pointer::Fingers().empty() || GUIManager::AnyWindowsOpened(false, false);
    if (isBusy) restBegin = Time::Now() + restSeconds;
    if (borrower) returnBegin = Time::Now() + restSeconds;
    float rested = float(Time::Now() - std::max(restBegin, returnBegin));
    if (!work || rested < 0) return;
    if (show) return StopFollow();
    float share = Maths::ClampToOne(Time::Delta() * 6 * std::min(rested * 2, 1.0f));
    SetZoom(Maths::Lerp(_zoom, work->zoom, share));
    const Vector3 place = WithinBorders(work->place);
    scrollOffset += (place - scrollOffset) * share;
    if (std::abs(work->zoom - _zoom) > 0.001f || Vector3::Distance(place, scrollOffset) > 0.01f) return;
    SetZoom(work->zoom);
    work.reset();
}

// ---- Along with something ----

void GameCamera::Follow(SceneObject* object) {
    Follow(Objects{object});
}

void GameCamera::Follow(const Objects& objects) {
    TakeControl();
    if (!borrower) work.reset();
    followed = objects;
    StartRoutine(this, FollowRoutine(objects));
}

void GameCamera::StopFollow() {
    if (followed.empty()) return;
    TakeControl();
    show = false;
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
        show = false;
        StartInput();
        co_return;
    }
    Block(this, GetRestrictions(this) | Restrictions::Move);
    show = true;
    Vector3 offset = OffsetOf(targets);
    co_await NextFrame();
    float length = Vector3::Distance(scrollOffset, centre + offset);
    float duration = showDuration + secondsPerUnit * std::max(0.0f, length - freeDistance);
    bool isReached = false;
    float progress = 0;
    co_await EndOfFrame();
    while (locate()) {
        Vector3 goal = WithinBorders(centre + offset);
        if (progress >= 1 || (goal - scrollOffset).SquaredLength() < arrived) {
            if (!isReached) {
                isReached = true;
                EndShow();
                onCameraReach();
            }
            if (!Pointer::Fingers().empty() && !IsRestricted(Restrictions::Map)) break;
        }
        progress = std::min(1.0f, progress + Time::Delta() / duration);
        Approach(goal, progress < 1 ? showApproachCurve.Evaluate(progress) : Time::Delta() * 5);
        co_await EndOfFrame();
    }
    followed.clear();
    show = false;
    if (!isReached) EndShow();
    OnStopFollow();
}

// ---- Leading the player to an object ----

void GameCamera::PointAt(SceneObject* object, Object* owner, bool showVignette,
                         const Vector3& pointerOffset) {
    // The one before ends first, with its own owner.
    if (target) ClickTarget();
    showOwner = owner ? owner : this;
    GUIManager::CloseAllWindows(true);
    if (FloatingGUI::GetTarget(showOwner) != object) {
        bool hasOffset = pointerOffset.SquaredLength() >= 1e-10f;
        Vector3 offset = hasOffset ? pointerOffset : Vector3::Up();
        // Whoever points elsewhere makes way as long as this is shown.
        FloatingGUI::SetActive();
        if (auto view = object ? object->GetComponent<EntityView>() : nullptr) {
            FloatingGUI::ArrowShow(showOwner, view->Entity.Get(), offset);
        } else {
            FloatingGUI::ArrowShow(showOwner, object, offset);
        }
    }
    FloatingGUI::SetVisible(showOwner, true);
    target = object;
    if (!object) return;
    Allow(showOwner, Restrictions::None, {}, {object});
    OnClick.Add(this, &GameCamera::OnClickAnywhere);
    OnStopFollow.Add(this, &GameCamera::ClickTarget);
    if (showVignette) GUIVignette::Show(1);
}

void GameCamera::ShowObject(SceneObject* object, Object* owner, bool showVignette,
                            const Vector3& pointerOffset) {
    PointAt(object, owner, showVignette, pointerOffset);
    if (!object) return;
    // The player has asked for this himself, so the view stays there.
    if (!borrower) work.reset();
    // Then the arrow says enough.
    if (ArrowOverhang() == Vector2(0, 0)) return;
    if (!ScreenContainsPoint(object->Position())) return Follow(object);
    Show(ScreenPointToNavCoord(View::Size() / 2 + ArrowOverhang(spareWay)));
}

void GameCamera::PointOut(SceneObject* object) {
    if (!IsWellSeen(object->Position())) return;
    PointAt(object, nullptr, true, {});
    // Over a tall one there may be no room for the arrow.
    if (ArrowOverhang() != Vector2(0, 0)) ClickTarget();
}

Vector2 GameCamera::ArrowOverhang(float margin) const {
    const FloatingElement* arrow = FloatingGUI::Get(showOwner);
    if (!arrow || !arrow->Target()) return {};
    const TargetElement& shown = arrow->GetTarget(0);
    const Vector2 size = View::Size();
    const Vector2 low = withinButtons.Min() + Vector2(margin, margin);
    const Vector2 high = Vector2(withinButtons.Max().x, highestTip) - Vector2(margin, margin);
    Vector2 foot(ownCamera->WorldToScreen(shown.Target->Position()));
    Vector2 tip(ownCamera->WorldToScreen(shown.Target->Position() + shown.Offset));
    float above = std::max(0.0f, tip.y - high.y * size.y), below = std::min(0.0f, foot.y - low.y * size.y);
    return {foot.x - Maths::Clamp(foot.x, low.x * size.x, high.x * size.x), above > 0 ? above : below};
}

void GameCamera::ClickTarget() {
    OnStopFollow.Remove(this, &GameCamera::ClickTarget);
    OnClick.Remove(this, &GameCamera::OnClickAnywhere);
    Disallow(showOwner ? showOwner.Get() : this);
    GUIVignette::Hide(1);
    FloatingGUI::Hide(showOwner);
    FloatingGUI::SetVisible(showOwner, false);
    target = nullptr;
    showOwner = nullptr;
}

void GameCamera::EndShowObject(const Object* owner) {
    if (owner && showOwner == owner) ClickTarget();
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

void GameCamera::ApplyCurrentShake() {
    GetObject()->SetPosition(cameraOffset + scrollOffset + shakeOffset);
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
