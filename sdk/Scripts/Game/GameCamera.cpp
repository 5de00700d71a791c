#include "sdk/Scripts/Game/GameCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/device/Application.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/View.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/IClickable.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

// Set-up, and the finger on the map: taps, long presses and scrolls. The other files of this class zoom,
// drag, show and pick.
namespace {

constexpr const char* inputLoop = "ScrollControlRoutine";
constexpr float fastestScroll = 150;

bool IsHeld() {
    return !Pointer::Fingers().empty();
}

// A hook may put another in its own place.
template <class Hook, class... Args>
void Call(Hook hook, Args... args) {
    if (hook) hook(args...);
}

}  // namespace

void GameCamera::ZoomInfo::Fields(FieldVisitor& fields) {
    fields("Value", Value)("UseForSnapping", UseForSnapping);
}

void GameCamera::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("TargetFPS", TargetFPS)("minZoom", minZoom)("maxZoom", maxZoom);
    fields("DefaultZoomLevel", DefaultZoomLevel)("ZoomLevels", ZoomLevels)("ZoomSpeed", ZoomSpeed);
    fields("borderMod", borderMod)("startingPosition", startingPosition)("audioListener", audioListener);
    fields("showApproachCurve", showApproachCurve)("showDuration", showDuration);
}

// ---- Set-up ----

void GameCamera::OnWake() {
    current.TakeLatest(this);
    OnClick.Clear();
    ownCamera = GetComponent<Camera>();
    SetCameraActive(ownCamera);

    Vector3 angles = GetObject()->LocalRotation().EulerAngles() * Maths::RadiansPerDegree;
    float shift = std::cos(angles.y) / std::tan(angles.x);
    scrollMod = {shift, -1, shift};
    if (ZoomLevels.empty()) ZoomLevels = {{0}, {0.5f}, {1}, {1, false}};
    DefaultZoom = GetZoomValue(DefaultZoomLevel);
    auto [least, most] = std::ranges::minmax_element(ZoomLevels, {}, &ZoomInfo::Value);
    minZoomValue = least->Value;
    maxZoomValue = most->Value;
    for (const ZoomInfo& level : ZoomLevels) {
        if (level.UseForSnapping) snapZooms.push_back(level.Value);
    }
    std::ranges::sort(snapZooms);
    cameraOffset = GetObject()->Rotation() * Vector3::Forward() * -50;
    TryZoom(_zoom);

    Map::onGridUpdate.Add(this, &GameCamera::RefreshCameraConstraints);
    Application::SetFrameRate(TargetFPS);
    heightPerCell = std::tan(angles.x) * 1.4142135f;
}

void GameCamera::OnEnabled() {
    current.TakeLatest(this);
    StartInput();
}

void GameCamera::Start() {
    zoomGoal = DefaultZoom;
    zooming = StartRoutine(this, IntroZoom());
}

void GameCamera::UpdateLate() {
    TurnWheel(Pointer::Scroll());
    PlaceCamera();
}

Ref<Camera> GameCamera::CameraActive() {
    Ref<Camera> own = current ? current->ownCamera : Ref<Camera>();
    // A scene with cameras of its own says by tag which one shows the town.
    if (const auto& cameras = View::Cameras(); cameras.size() >= 3) {
        auto main = std::find_if(cameras.rbegin(), cameras.rend(), [](const Ref<Camera>& camera) {
            return camera->GetObject()->tag == "MainCamera";
        });
        if (main == cameras.rend()) return own;
        SetCameraActive(Ref(*main));
        return cameraActive;
    }
    if (!cameraActive || !cameraActive->IsRunning()) {
        cameraActive = own;
    }
    return cameraActive;
}

void GameCamera::SetCameraActive(Camera* camera) {
    if (cameraActive == camera) return;
    if (cameraActive && camera) cameraActive->SetEnabled(false);
    cameraActive = Ref<Camera>(camera);
    if (!camera) return;
    camera->SetEnabled(true);
    camera->GetObject()->tag = "MainCamera";
}

// ---- The finger ----

bool GameCamera::IsPointerOverUIObject() const {
    int finger = Pointer::FirstFinger();
    return Pointer::IsOverInterface(std::max(finger, 0));
}

// None when nobody wants to drag, or the drag isn't allowed.
Ref<SceneObject> GameCamera::FindDragged() {
    Ref<SceneObject> dragged;
    Hooks::Guard("onTryObjectDrag", this, [&] {
        onTryObjectDrag(dragged);
        if (dragged && !CheckClickedObject(dragged, true)) dragged = nullptr;
    });
    return dragged;
}

// Two loops would tap twice.
void GameCamera::StartInput() {
    StopRoutines(this, inputLoop);
    StartRoutine(this, ScrollControlRoutine(), inputLoop);
}

Routine GameCamera::ScrollControlRoutine() {
    bool wasHeld = false;
    bool isOnMap = false;
    while (true) {
        bool isPressed = IsHeld();
        if (isPressed && !wasHeld) {
            isOnMap = !IsPointerOverUIObject();
            isLeftOver = false;
        }
        wasHeld = isPressed;
        if (GUIManager::IsRoadEditing()) {
            Hooks::Guard("A drag of the road's flags", this, [&] {
                Ref<SceneObject> none;
                if (isPressed) onTryObjectDrag(none);
                if (!isPressed) onDragEnd();
            });
        }
        if (!isPressed || !isOnMap) {
            co_await NextFrame();
            continue;
        }
        if (!IsRestricted(Restrictions::Clicks)) Hooks::Guard("preClick", this, [this] { preClick(); });
        if (Ref<SceneObject> dragged = FindDragged()) {
            co_await StartRoutine(this, ObjectDragRoutine(dragged));
        } else {
            co_await StartRoutine(this, ScrollDragRoutine());
            // A long press may have found something that goes on under the same finger.
            if (Ref<SceneObject> found = FindDragged()) co_await StartRoutine(this, ObjectDragRoutine(found));
        }
        wasHeld = IsHeld();
        co_await NextFrame();
    }
}

Routine GameCamera::ScrollDragRoutine() {
    StopGliding();
    Vector3 grabbed = GetGroundPoint();
    int finger = Pointer::FirstFinger();
    Vector3 velocity;
    dragStartScreenPoint = Pointer::Position();
    scrollDragFailed = false;
    chargingClick = false;
    if (IsHeld() && !isLeftOver) {
        if (Player::Active() == Player::Current()) {
            StartLongPress();
        } else if (!GetScreenPointObjectAuto()) {
            currentDepth = 0;
        }
        chargingClick = true;
    }
    Call(onScroll);
    OnScrollBegin();
    while (true) {
        Vector2 moved = Pointer::Position() - dragStartScreenPoint;
        // Also in the frame in which it lifts. Its charge may have ended the tap already.
        bool isCharging = chargingClick || longPress.IsRunning();
        // About 10 pixels on a usual screen.
        bool isFar = moved.SquaredLength() > View::DotsPerInch();
        // A window may have opened under the finger.
        if (isCharging && (isFar || IsPointerOverUIObject())) {
            BreakLongPress();
            chargingClick = false;
        }
        if (!IsHeld() || scrollDragFailed) {
            if (scrollDragFailed) chargingClick = false;
            BreakLongPress();
            if (chargingClick) {
                Click();
            } else {
                Glide(velocity);
            }
            co_return;
        }
        if (finger != Pointer::FirstFinger()) {
            BreakLongPress();
            co_return;
        }
        if (Pointer::Fingers().size() >= 2) {
            BreakLongPress();
            co_await StartRoutine(this, PitchZoomRoutine());
            isLeftOver = IsHeld();
            co_return;
        }
        if (!IsRestricted(Restrictions::Move)) ScrollWithFinger(grabbed, velocity);
        co_await NextFrame();
    }
}

void GameCamera::ScrollWithFinger(const Vector3& grabbed, Vector3& velocity) {
    Vector3 point = GetGroundPoint();
    const Vector3 before = scrollOffset;
    Scroll(grabbed - point + scrollMod * (grabbed.y - point.y));
    if (Time::Delta() > 0) {
        float share = Maths::ClampToOne(Time::Delta() * 30);
        velocity += ((scrollOffset - before) / Time::Delta() - velocity) * share;
    }
    if (velocity.Length() > fastestScroll) velocity = velocity.Normalised() * fastestScroll;
}

void GameCamera::Click() {
    bool isRestricted = IsRestricted(Restrictions::Clicks);
    Ref<SceneObject> tapped = prevTarget;
    if (!tapped) {
        currentDepth = 0;
        if (!isRestricted) Call(onEmptySpaceClick);
        OnClick(nullptr);
        if (!isRestricted) OnEmptyClick();
        return;
    }
    OnClick(tapped);
    if (CheckClickedObject(tapped, false)) Hooks::Tell(tapped, "A tap", &IClickable::OnTap);
}

bool GameCamera::CheckClickedObject(Ref<SceneObject>& object, bool isLongPress) {
    if (!object) return false;
    if (IsRestricted(Restrictions::Clicks)) {
        // A bubble over a building means the building.
        auto view = object->GetComponentInParent<EntityView>();
        bool isAllowed = (view && view->Entity && Extensions::Contains(AllowedEntities(), view->Entity)) ||
                         Extensions::Contains(AllowedUI(), object);
        if (!isAllowed) return false;
    }
    OnClickEntity.Visit([&](const auto& filter) {
        if (object) object = filter(object, isLongPress);
    });
    return object != nullptr;
}

// ---- Long press ----

void GameCamera::StartLongPress() {
    SceneObject* object = GetScreenPointObjectAuto();
    if (!object) {
        currentDepth = 0;
        return;
    }
    longPress.Stop();
    longPress = StartRoutine(this, LongPressRoutine(object));
}

void GameCamera::BreakLongPress() {
    Call(onLongPressBreak);
    longPress.Stop();
}

Routine GameCamera::LongPressRoutine(Ref<SceneObject> object) {
    if (!CheckClickedObject(object, true)) co_return;
    if (Map::IsDragging() || !Map::IsDragAvailable()) co_return;
    Call(onLongPressStart, object);
    float left = 1;
    while (true) {
        if (!object || !object->IsActiveInScene()) co_return;
        left = Maths::ClampToOne(left - Time::Delta() / longPressDuration);
        if (onLongPressCharging) {
            float progress = 1 - left;
            if (progress > std::max(0.2f, Time::SmoothDelta() * 0.2f * 60)) chargingClick = false;
            Call(onLongPressCharging, object, progress);
        }
        if (left <= 0) break;
        co_await NextFrame();
    }
    scrollDragFailed = true;
    ++currentDepth;
    Hooks::Tell(object, "A tap", &IClickChargeable::OnLongPress);
}
