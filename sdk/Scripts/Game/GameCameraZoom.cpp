#include <algorithm>
#include <cmath>

#include "engine/base/Maths.h"
#include "engine/base/Plane.h"
#include "engine/base/Time.h"
#include "engine/device/Preferences.h"
#include "engine/interface/Pointer.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "engine/view/View.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

// Where the camera stands: how far away, over which point of the ground, and how the player changes both.
namespace {

constexpr const char* gliding = "ScrollVelocity";
// In the preferences: how far away the player likes to be.
constexpr const char* ownZoom = "zoom";
// From far away through a long lens: the town keeps its size while it is scrolled.
constexpr float narrowView = 1.25f;
constexpr float wheelStep = 0.08f;
// Or two fingers could never leave the nearest level, as a share of nothing is nothing.
constexpr float nearestShare = 0.1f;
// Resting fingers aren't quite still.
constexpr float unsteady = 0.02f;
// Whoever has just zoomed out may be a little beyond the borders there.
constexpr float farOutside = 15;
// Or rounding would hold the view on a border that it moves along.
constexpr float leastRoom = 0.00001f;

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

void GameCamera::Zoom(float value, bool instant) {
    zooming.Stop();
    // It can't lift its own restriction any more.
    Block(this, GetRestrictions(this) & ~Restrictions::Zoom);
    zoomGoal = Maths::ClampToOne(value);
    if (instant || zoomGoal == _zoom) {
        SetZoom(zoomGoal);
    } else {
        zooming = StartRoutine(this, doZoom(zoomGoal));
    }
}

Routine GameCamera::doZoom(float wanted) {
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
    zoomGoal = DefaultZoom = Maths::ClampToOne(Preferences::GetFloat(ownZoom, DefaultZoom));
    for (float weight = 0; weight < 1; weight += Time::Delta() * 0.75f) {
        TryZoom(Maths::ClampToOne(Maths::Lerp(DefaultZoom + 0.25f, DefaultZoom, weight)));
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

void GameCamera::ClampZoom(float start, std::optional<Vector2> held) {
    // One of the game's own goes on.
    if (IsRestricted(Restrictions::Zoom)) return;
    StayHere();
    zooming.Stop();
    zoomGoal = Maths::ClampToOne(_zoom);
    zooming = StartRoutine(this, ClampZoomRoutine(start, held));
}

Routine GameCamera::ClampZoomRoutine(float start, std::optional<Vector2> held) {
    TryZoom(Maths::ClampToOne(_zoom));
    co_await NextFrame();
    zoomGoal = Maths::Clamp(_zoom, minZoomValue, maxZoomValue);
    if (!snapZooms.empty()) {
        int began = GetNearestZoomLevelIndex(start), level = GetNearestZoomLevelIndex(_zoom);
        if (_zoom > start) level = std::max(level, began + 1);
        if (_zoom < start) level = std::min(level, began - 1);
        zoomGoal = snapZooms[std::size_t(std::clamp(level, 0, int(snapZooms.size()) - 1))];
    }
    Preferences::SetFloat(ownZoom, zoomGoal);
    while (std::abs(zoomGoal - _zoom) >= 0.001f) {
        if (IsRestricted(Restrictions::Zoom)) co_return;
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
    float start = _zoom, wanted = Maths::ClampToOne(start - turned * wheelStep);
    // There is no level beyond the last one.
    if (wanted == start) return;
    // What lies under the mouse stays there.
    Vector2 held = Pointer::Position();
    ZoomAround(held, wanted);
    ClampZoom(start, held);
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
    float start = _zoom;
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
                float wanted = (_zoom + nearestShare) * oldDistance / distance - nearestShare;
                TryZoom(Maths::ClampToOne(wanted));
            }
            Scroll(held - reach(now));
        }
        before = now;
        co_await NextFrame();
    }
    ClampZoom(std::abs(_zoom - start) < unsteady ? _zoom : start);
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
    scrollOffset = WithinBorders(scrollOffset);
    ApplyCurrentShake();
    if (audioListener) audioListener->SetPosition(scrollOffset);
}

void GameCamera::RefreshCameraConstraints(Vector3 centre, int width, int depth, float angle) {
    borderAngle = angle;
    borderCentre = Turned({centre.x, centre.z}, angle);
    borderExtents = {float(width) * 0.5f, float(depth) * 0.5f};
    borderApplied = true;
}

Vector2 GameCamera::BorderReach() const {
    // While it zooms in, the wider borders of its goal hold already.
    float margin = Maths::Lerp(borderMod.x, borderMod.y, std::min(_zoom, ZoomGoal()));
    return Vector2::Max(borderExtents - Vector2(margin, margin), {0, 0});
}

void GameCamera::Scroll(const Vector3& way) {
    const Vector3 goal = scrollOffset + way;
    scrollOffset += way * ShareWithinBorders(way);
    // Borders are slanted on the screen. Along them the town would slide aside from the hand that pulls it,
    // so what is left of the way is gone straight across the screen and straight up or down.
    const Vector3 across = GetObject()->Rotation() * Vector3::Right();
    const Vector3 ahead = Vector3::Cross(across, Vector3::Up());
    for (const Vector3& axis : {across, ahead, across}) {
        Vector3 rest = axis * Vector3::Dot(goal - scrollOffset, axis);
        scrollOffset += rest * ShareWithinBorders(rest);
    }
}

float GameCamera::ShareWithinBorders(const Vector3& way) const {
    if (!borderApplied) return 1;
    auto share = [](float from, float step, float reach) {
        float room = std::max(reach - from * Maths::Sign(step), leastRoom);
        return std::min(room / std::max(std::abs(step), leastRoom), 1.0f);
    };
    Vector2 reach = BorderReach();
    Vector2 from = Turned({scrollOffset.x, scrollOffset.z}, borderAngle) - borderCentre;
    Vector2 step = Turned({way.x, way.z}, borderAngle);
    return std::min(share(from.x, step.x, reach.x), share(from.y, step.y, reach.y));
}

Vector3 GameCamera::WithinBorders(const Vector3& point) const {
    if (!borderApplied) return point;
    Vector2 reach = BorderReach();
    Vector2 place = Turned({point.x, point.z}, borderAngle);
    place.x = Maths::Clamp(place.x, borderCentre.x - reach.x, borderCentre.x + reach.x);
    place.y = Maths::Clamp(place.y, borderCentre.y - reach.y, borderCentre.y + reach.y);
    place = Turned(place, -borderAngle);
    return {place.x, 0, place.y};
}

// With the town, which the player so finds as he left it.
void GameCamera::KeepPlace() {
    auto save = [](const Player*) {
        const Vector3& place = current->work ? current->work->place : current->scrollOffset;
        return JsonObject{{"x", place.x}, {"z", place.z}};
    };
    auto load = [](const Player* player, const JsonObject& saved) {
        if (!player->IsCurrent()) return;
        Vector3& place = current->scrollOffset;
        const Vector3 left{JSONHelper::Get(saved, "x", place.x), 0, JSONHelper::Get(saved, "z", place.z)};
        const Vector3 allowed = current->WithinBorders(left);
        // What lies far outside of the town, or is no number, comes from a damaged record.
        if (Vector3::Distance(allowed, left) < farOutside) place = allowed;
    };
    PlayerData::SerializationSubscribe<JsonObject>("view", save, load);
}

void GameCamera::OnDestroy() {
    PlayerData::SerializationUnsubscribe("view");
}

void GameCamera::MoveTo(const Vector3& position, bool finaliseZoom) {
    followed.clear();
    GetObject()->SetPosition(position);
    Ray middle = ownCamera->ScreenRay(View::Size() / 2);
    float distance = -(Plane().Raycast(middle).value_or(0) + 1);
    float share = (distance - minZoom) / (maxZoom - minZoom);
    _zoom = std::sqrt(std::abs(share)) * Maths::Sign(share);
    if (!isOrthographic()) {
        ownCamera->fieldOfView = narrowView;
        cameraOffset = GetObject()->Rotation() * Vector3::Forward() * distance;
    }
    scrollOffset = position - cameraOffset - shakeOffset;
    OnZoom(_zoom);
    if (finaliseZoom) Zoom(_zoom, false);
}
