#include <algorithm>
#include <cmath>

#include "engine/base/Maths.h"
#include "engine/base/Plane.h"
#include "engine/base/Time.h"
#include "engine/interface/Pointer.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/View.h"
#include "sdk/Scripts/Game/GameCamera.h"

// Where the camera stands: how far away, over which point of the ground, and how the player changes both.
namespace {

constexpr const char* gliding = "ScrollVelocity";
constexpr float narrowView = 5;
constexpr float wheelStep = 0.08f;
// Or two fingers could never leave the nearest level, as a share of nothing is nothing.
constexpr float nearestShare = 0.1f;

// By zoom, but keeping its sign.
float SignedSquare(float value) {
    return value * std::abs(value);
}

Vector2 Turned(Vector2 point, float degrees) {
    float angle = degrees * Maths::RadiansPerDegree;
    return {point.x * std::cos(angle) - point.y * std::sin(angle),
            point.x * std::sin(angle) + point.y * std::cos(angle)};
}

}  // namespace

// ---- The zoom ----

void GameCamera::TryZoom(float value) {
    if (!IsRestricted(Restrictions::Zoom)) SetZoom(value);
}

void GameCamera::SetZoom(float value) {
    if (!std::isfinite(value)) return;
    zoomPrev = _zoom;
    _zoom = value;
    if (isOrthographic()) {
        ownCamera->orthographicSize = Maths::ClampToOne(value) * 11 + 1;
    } else {
        ownCamera->fieldOfView = narrowView;
        cameraOffset = GetObject()->Rotation() * Vector3::Forward() *
                       Maths::LerpBeyond(minZoom, maxZoom, SignedSquare(value));
    }
    OnZoom(value);
}

void GameCamera::SetZoom(float min, float max) {
    minZoom = min;
    maxZoom = max;
}

void GameCamera::SetZoomValues(ZoomLevel level, float value) {
    ZoomLevels.at(std::size_t(level)).Value = value;
}

float GameCamera::GetZoomValue(ZoomLevel level) const {
    return ZoomLevels[std::min(std::size_t(level), ZoomLevels.size() - 1)].Value;
}

bool GameCamera::isOrthographic() const {
    return ownCamera->orthographic;
}

float GameCamera::ZoomGoal() const {
    return zooming.IsRunning() ? zoomGoal : _zoom;
}

void GameCamera::Zoom(float value, bool instant, float delay) {
    zooming.Stop();
    // It can't lift its own restriction any more.
    Block(this, GetRestrictions(this) & ~Restrictions::Zoom);
    zoomGoal = Maths::ClampToOne(value);
    if (instant) {
        SetZoom(zoomGoal);
    } else {
        zooming = StartRoutine(this, doZoom(zoomGoal, delay));
    }
}

Routine GameCamera::doZoom(float wanted, float delay) {
    if (delay > 0) co_await Seconds(delay);
    Block(this, GetRestrictions(this) | Restrictions::Zoom);
    float start = _zoom;
    for (float progress = 0; progress < 1; progress += Time::Delta()) {
        SetZoom(Easing::easeInOutSine(start, wanted, progress));
        co_await NextFrame();
    }
    SetZoom(wanted);
    Block(this, GetRestrictions(this) & ~Restrictions::Zoom);
}

Routine GameCamera::IntroZoom() {
    scrollOffset = startingPosition;
    PlaceCamera();
    for (float weight = 0; weight < 1; weight += Time::Delta() * 0.75f) {
        TryZoom(Maths::Lerp(DefaultZoom + 0.25f, DefaultZoom, weight));
        co_await NextFrame();
    }
    TryZoom(DefaultZoom);
}

// ---- Levels ----

int GameCamera::GetNearestZoomLevelIndex(float value) const {
    int nearest = -1;
    for (int i = int(snapZooms.size()) - 1; i >= 0; --i) {
        auto distance = [&](int index) { return std::abs(snapZooms[std::size_t(index)] - value); };
        if (nearest < 0 || distance(i) < distance(nearest)) nearest = i;
    }
    return nearest;
}

float GameCamera::GetNearestZoomLevel(float value) const {
    int index = GetNearestZoomLevelIndex(value);
    return index < 0 ? value : snapZooms[std::size_t(index)];
}

void GameCamera::ClampZoom(std::optional<Vector2> held) {
    // One of the game's own goes on.
    if (IsRestricted(Restrictions::Zoom)) return;
    zooming.Stop();
    zoomGoal = Maths::ClampToOne(_zoom);
    zooming = StartRoutine(this, ClampZoomRoutine(held));
}

Routine GameCamera::ClampZoomRoutine(std::optional<Vector2> held) {
    float start = zoomPrev;
    TryZoom(Maths::ClampToOne(_zoom));
    co_await NextFrame();
    zoomGoal = Maths::Clamp(_zoom, minZoomValue, maxZoomValue);
    if (!snapZooms.empty()) {
        // Fingers that rest lead outwards, too, but not from the very nearest, where nobody could stay.
        bool isOutwards = _zoom >= start && _zoom > 0;
        int level = GetNearestZoomLevelIndex(start) + (isOutwards ? 1 : -1);
        zoomGoal = snapZooms[std::size_t(std::clamp(level, 0, int(snapZooms.size()) - 1))];
    }
    while (std::abs(zoomGoal - _zoom) >= 0.001f) {
        ZoomAround(held, Maths::Lerp(_zoom, zoomGoal, Time::Delta() * ZoomSpeed));
        co_await NextFrame();
    }
    ZoomAround(held, zoomGoal);
}

void GameCamera::ZoomAround(std::optional<Vector2> held, float value) {
    if (!held) return TryZoom(value);
    Vector3 before = GroundFromMiddle(*held);
    TryZoom(value);
    Scroll(before - GroundFromMiddle(*held));
}

void GameCamera::TurnWheel(float turned) {
    // While the view is on its way to something, no pinch is read either.
    if (turned == 0 || Has(GetRestrictions(this), Restrictions::Move)) return;
    float wanted = Maths::ClampToOne(_zoom - turned * wheelStep);
    // There is no level beyond the last one.
    if (wanted == _zoom) return;
    // What lies under the mouse stays there.
    Vector2 held = Pointer::Position();
    ZoomAround(held, wanted);
    ClampZoom(held);
}

// ---- Pinch ----

float GameCamera::HalfViewHeight() const {
    if (isOrthographic()) return ownCamera->orthographicSize;
    return cameraOffset.Length() * std::tan(ownCamera->fieldOfView * 0.5f * Maths::RadiansPerDegree);
}

Vector3 GameCamera::GroundFromMiddle(Vector2 point) const {
    Vector2 across = (point * 2 - View::Size()) * (HalfViewHeight() / View::Size().y);
    Vector3 reached = GetObject()->Rotation() * Vector3(across.x, across.y, 0);
    return reached + scrollMod * reached.y;
}

Routine GameCamera::PitchZoomRoutine() {
    if (!IsRestricted(Restrictions::Zoom)) zooming.Stop();
    std::vector<Pointer::Finger> before;
    while (true) {
        std::vector<Pointer::Finger> now = Pointer::Fingers();
        if (now.size() < 2) break;
        if (!before.empty() && (now[0].finger != before[0].finger || now[1].finger != before[1].finger))
            break;
        if (!before.empty()) {
            // The point between the fingers stays where it is on the ground.
            auto reach = [this](const std::vector<Pointer::Finger>& fingers) {
                return GroundFromMiddle((fingers[0].position + fingers[1].position) / 2);
            };
            Vector3 held = reach(before);
            float oldDistance = Vector2::Distance(before[0].position, before[1].position);
            float distance = Vector2::Distance(now[0].position, now[1].position);
            if (distance > 0 && oldDistance > 0) {
                float grown = std::max(_zoom, nearestShare) * (oldDistance / distance - 1);
                TryZoom(Maths::ClampToOne(_zoom + grown));
            }
            Scroll(held - reach(now));
        }
        before = now;
        co_await NextFrame();
    }
    ClampZoom();
}

void GameCamera::Glide(const Vector3& velocity) {
    StartRoutine(this, ScrollVelocity(velocity), gliding);
}

void GameCamera::StopGliding() {
    StopRoutines(this, gliding);
}

Routine GameCamera::ScrollVelocity(Vector3 velocity) {
    while (velocity.SquaredLength() > 0.5f) {
        Scroll(velocity * Time::Delta());
        velocity = velocity * (1 - Maths::ClampToOne(Time::Delta() * 10));
        co_await NextFrame();
    }
}

// ---- Place ----

void GameCamera::PlaceCamera() {
    ClampScroll();
    if (!show) shownPoint = scrollOffset;
    GetObject()->SetPosition(cameraOffset + shownPoint + shakeOffset);
    if (audioListener) audioListener->SetPosition(scrollOffset);
}

void GameCamera::Scroll(const Vector3& way) {
    if (!show) scrollOffset += way;
}

void GameCamera::RefreshCameraConstraints(Vector3 centre, int width, int depth, float angle) {
    borderAngle = angle;
    borderCentre = Turned({centre.x, centre.z}, angle);
    borderExtents = {float(width) * 0.5f, float(depth) * 0.5f};
    borderApplied = true;
}

void GameCamera::ClampScroll() {
    if (!borderApplied) return;
    float margin = Maths::Lerp(borderMod.x, borderMod.y, _zoom);
    Vector2 reach = Vector2::Max(borderExtents - Vector2(margin, margin), {0, 0});
    Vector2 place = Turned({scrollOffset.x, scrollOffset.z}, borderAngle);
    place.x = Maths::Clamp(place.x, borderCentre.x - reach.x, borderCentre.x + reach.x);
    place.y = Maths::Clamp(place.y, borderCentre.y - reach.y, borderCentre.y + reach.y);
    place = Turned(place, -borderAngle);
    scrollOffset = {place.x, 0, place.y};
}

void GameCamera::MoveTo(const Vector3& position, bool finaliseZoom) {
    followed.clear();
    GetObject()->SetPosition(position);
    Ray middle = ownCamera->ScreenRay(View::Size() / 2);
    float distance = -(Plane().Raycast(middle).value_or(0) + 1);
    float share = (distance - minZoom) / (maxZoom - minZoom);
    _zoom = zoomPrev = std::sqrt(std::abs(share)) * Maths::Sign(share);
    if (!isOrthographic()) {
        ownCamera->fieldOfView = narrowView;
        cameraOffset = GetObject()->Rotation() * Vector3::Forward() * distance;
    }
    scrollOffset = shownPoint = position - cameraOffset - shakeOffset;
    OnZoom(_zoom);
    if (finaliseZoom) Zoom(_zoom, false);
}
