#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ray.h"
#include "engine/base/Static.h"
#include "engine/base/Vector2.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Game/Restrictions.h"

class Camera;
class EntityBase;
class MapObject;
class RectangleNode;

// Looks at the town and is the only reader of the player's fingers there: it tells taps, long presses,
// scrolls, pinches and drags of buildings apart. Others listen to its events, set its hooks, filter taps and
// restrict what may be done.
//
// Subscribe in Start, not in OnWake: when a town begins, earlier handlers are dropped.
class GameCamera : public Component {
public:
    using Restrictions = MapRestrictions;
    using Entities = std::vector<Ref<EntityBase>>;
    using Objects = std::vector<Ref<SceneObject>>;
    // May replace the object; none cancels what the finger does.
    using ClickFilter = BasicEvent<SceneObject*, SceneObject*, bool>;
    // May move the point; false ends the show.
    using ShowEventHandler = std::function<bool(Vector3&)>;

    enum class ZoomLevel : std::uint8_t { Close, Normal, Far, Swipe };
    struct ZoomInfo {
        float Value = 0;
        // A pinch ends at such levels.
        bool UseForSnapping = true;
        void Fields(FieldVisitor& fields);
    };

    static constexpr float longPressDuration = 1;
    // How far away an object, and a piece of land, can be touched.
    static constexpr float nearReach = 500;
    static constexpr float farReach = 2000;
    // In which a dragged object slides out from under the finger.
    static constexpr float offsetTime = 0.15f;

    // The one of the town on show.
    static Ref<GameCamera> instance() { return current; }

    // ---- Taps ----
    inline static Static<ClickFilter> OnClickEntity;
    // On every tap; with none on empty ground.
    inline static Static<Event<SceneObject*>> OnClick;
    inline static Static<Event<>> OnEmptyClick;
    // A press that isn't the drag of an object from the start.
    inline static Static<Event<>> OnScrollBegin;
    // Each press on the map begins with it.
    Event<> preClick;
    // Single slots, for whoever governs the map at present.
    std::function<void(SceneObject*, float)> onLongPressCharging;
    std::function<void(SceneObject*)> onLongPressStart;
    std::function<void()> onLongPressBreak;
    std::function<void()> onEmptySpaceClick;
    std::function<void()> onScroll;

    // ---- Drags of objects ----
    Event<SceneObject*> OnDragStart;
    Event<> onDragEnd;
    // The object has come to another cell.
    Event<> onDragCellProgress;
    // Whoever has something to drag puts it here.
    Event<Ref<SceneObject>&> onTryObjectDrag;

    // ---- Motion ----
    inline static Static<Event<float>> OnZoom;
    inline static Static<Event<>> OnStopFollow;
    Event<> onCameraReach;

    // ---- As authored ----
    int TargetFPS = 40;
    float minZoom = -80;
    float maxZoom = -270;
    ZoomLevel DefaultZoomLevel = ZoomLevel::Normal;
    std::vector<ZoomInfo> ZoomLevels;
    float ZoomSpeed = 2;
    // How far from the borders the view stops, near and far: negative is beyond.
    Vector2 borderMod{-15, -15};
    Vector3 startingPosition;
    AnimationCurve showApproachCurve;
    float showDuration = 0.85f;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void Start() override;
    void UpdateLate() override;

    Ref<Camera> camera() const { return ownCamera; }
    // The one that draws the town.
    static Ref<Camera> CameraActive();
    static void SetCameraActive(Camera* camera);

    void StartLongPress();
    void BreakLongPress();
    // Whether the finger may act on the object; filters may put another in its place.
    bool CheckClickedObject(Ref<SceneObject>& object, bool isLongPress);
    bool IsPointerOverUIObject() const;

    // ---- Restrictions. Each owner lifts its own; one that is gone restricts nothing any more ----
    inline static Static<Event<>> OnUpdateRestrictions;
    // None takes the owner's restrictions away.
    static void Block(Object* owner, Restrictions restrictions);
    static void Unblock(Object* owner) { Block(owner, Restrictions::None); }
    // By the camera itself; forced, it also lifts everybody else's.
    static void Block(Restrictions restrictions, bool forced);
    static void Unblock(bool forced);
    static Restrictions GetRestrictions();
    static Restrictions GetRestrictions(const Object* owner);
    static bool IsRestricted(Restrictions what) { return Has(GetRestrictions(), what); }
    // Permissions win over restrictions. The listed things stay usable while taps or the interface are
    // restricted.
    static void Allow(Object* owner, Restrictions lifted, const Entities& allowedEntities = {},
                      const Objects& allowedUI = {});
    // The same for things that change: they are asked for again at each update.
    using AllowedSource = std::function<void(Entities&, Objects&)>;
    static void AllowLive(Object* owner, Restrictions lifted, AllowedSource allowed);
    static void Disallow(Object* owner);
    static const Entities& AllowedEntities();
    static const Objects& AllowedUI();
    static void UpdateRestrictions();
    // Whether the object is blocked while the interface is restricted.
    static bool CheckUI(const SceneObject* object);
    static bool CheckUINoChild(const SceneObject* object);

    // ---- Zoom: 0 is near, 1 is far ----
    float zoom() const { return _zoom; }
    // Where a zoom that is on its way will end.
    float ZoomGoal() const;
    // Does nothing while zooming is restricted.
    void TryZoom(float value);
    void SetZoom(float value);
    void SetZoom(float min, float max);
    void SetZoomValues(ZoomLevel level, float value);
    float GetZoomValue(ZoomLevel level) const;
    bool isOrthographic() const;
    void Zoom(ZoomLevel level, bool instant = false) { Zoom(GetZoomValue(level), instant); }
    void Zoom(float value, bool instant = false, float delay = 0);
    // On to the next level, in the direction of the last change.
    void ClampZoom(std::optional<Vector2> held = {});
    // A mouse has one finger, so its wheel does what a pinch does.
    void TurnWheel(float turned);
    int GetNearestZoomLevelIndex(float value) const;
    float GetNearestZoomLevel(float value) const;
    void MoveTo(const Vector3& position, bool finaliseZoom);
    void RefreshCameraConstraints(Vector3 centre, int width, int depth, float angle);

    // ---- Drags ----
    void GrabMapObject(MapObject* object);
    void GrabMapObject(SceneObject* object);
    // Calls back once when a held finger passes over the object.
    static void StartDragOverObserving(Component* owner, SceneObject* object, std::function<void()> callback);

    // ---- Showing things ----
    // The ground point that is drawn where this point is.
    Vector3 GetCameraPosition(const Vector3& point) const;
    Vector3 GetHeightOffset(float height) const;
    // Brings a tall object to the middle of the screen.
    Vector3 GetCenterOffset(const MapObject* object) const;
    static bool GetCenterPoint(const Objects& objects, Vector3& point);
    void Show(const Vector3& point, ShowEventHandler callback = {}, float duration = 0);
    void Show(const MapObject* object, ShowEventHandler callback = {}, float duration = 0);
    // Brings a widget that stands over the town onto the screen.
    void Show(const RectangleNode* rectangle);
    void ShowInstant(const Vector3& point);
    void Follow(SceneObject* object);
    void Follow(const Objects& objects);
    // Back to where the town was scrolled before.
    void StopFollow();
    void ClearTarget();
    static const Objects& CurrentZoomTargets() { return followed; }
    // Leads the player to one object: an arrow, a permission to tap it, and the view near it. The next tap
    // ends that, and gives him his own zoom back.
    void ShowObject(SceneObject* object, Object* owner = nullptr, bool showVignette = true,
                    const Vector3& pointerOffset = {}, bool returnZoom = true);
    void ClickTarget();

    // ---- Shaking ----
    static void SetCameraShake(float force, bool stack, float duration);
    void InterruptShakeRoutines();
    void Shake();

    // ---- What lies where. Rays go through the pointer unless given ----
    // With each press on the same spot the next object behind.
    SceneObject* GetScreenPointObjectAuto();
    SceneObject* GetScreenPointCollider(const Ray& ray) const;
    SceneObject* GetScreenPointMapObject(const Ray& ray, int depth) const;
    SceneObject* GetScreenPointObject(const Ray& ray, int depth) const;
    SceneObject* GetScreenPointObject(int depth = 0) const {
        return GetScreenPointObject(PointerRay(), depth);
    }
    Objects GetScreenPointObjects(const Ray& ray, int depth = 0) const;
    Objects GetScreenPointObjects(int depth = 0) const { return GetScreenPointObjects(PointerRay(), depth); }
    bool PointRayContainsObject(const SceneObject* object) const;
    Ray PointerRay() const;
    Vector3 GetGroundPlaneHit() const;
    static Vector3 GetGroundPoint();
    Vector3 ScreenPointToNavCoord(Vector2 screenPoint, const Camera* other = nullptr) const;
    static Vector3 PointViewport2World(Vector2 viewportPoint, const Camera* other = nullptr);
    Vector3 GetPivot() const;
    static Vector3 PointCamera() { return current->scrollOffset; }
    static bool ScreenContainsPoint(const Vector3& point);
    SceneObject* FindNearest(const Objects& objects) const;
    // The first of equally distant ones; none for an empty list.
    template <class T>
    T* FindNearest(const std::vector<T*>& entities) const {
        return static_cast<T*>(FindNearestEntity({entities.begin(), entities.end()}));
    }
    static void SortByDistance(std::vector<EntityBase*>& entities);
    static void SortByDistance(std::vector<EntityBase*>& entities, const Vector3& centre);

private:
    inline static ::Instance<GameCamera> current;
    inline static Static<Ref<Camera>> cameraActive;
    inline static Static<Objects> followed;

    // Taps
    void StartInput();
    Routine ScrollControlRoutine();
    Routine ScrollDragRoutine();
    // The ground that was grabbed stays below the finger; the velocity is for gliding on afterwards.
    void ScrollWithFinger(const Vector3& grabbed, Vector3& velocity);
    Routine LongPressRoutine(Ref<SceneObject> object);
    Ref<SceneObject> FindDragged();
    void Click();
    // Zoom
    Routine IntroZoom();
    Routine PitchZoomRoutine();
    Routine ClampZoomRoutine(std::optional<Vector2> held);
    // The ground under this point of the screen stays there.
    void ZoomAround(std::optional<Vector2> held, float value);
    Routine doZoom(float target, float delay);
    void Glide(const Vector3& velocity);
    void StopGliding();
    Routine ScrollVelocity(Vector3 velocity);
    // By a hand, which can't pull the view away from what is shown.
    void Scroll(const Vector3& way);
    void ClampScroll();
    float HalfViewHeight() const;
    // From what lies in the middle of the screen to what lies at this point.
    Vector3 GroundFromMiddle(Vector2 point) const;
    void PlaceCamera();
    // Drags
    Routine ObjectDragRoutine(Ref<SceneObject> dragged);
    void ScrollAtEdges();
    static Routine DragHandlerRoutine(Ref<SceneObject> object, std::function<void()> callback);
    // Showing
    void TakeControl();
    Routine ShowRoutine(Vector3 point, ShowEventHandler callback, float duration);
    Routine FollowRoutine(Objects targets);
    Vector3 OffsetOf(const Objects& targets) const;
    void BeginShow();
    void Approach(const Vector3& goal, float share);
    // The player's hand works again.
    void Arrive();
    void EndShow();
    void OnClickAnywhere(SceneObject*);
    Routine CameraShake(float force);
    Routine CameraShakeFadeAway();
    Routine ShakeRoutine();
    // Picking
    EntityBase* FindNearestEntity(const std::vector<EntityBase*>& entities) const;

    Ref<Camera> ownCamera;
    Ref<SceneObject> audioListener;

    RoutineHandle longPress;
    bool scrollDragFailed = false;
    bool chargingClick = false;
    // The finger that is left of a pinch or a drag scrolls, but was never meant to tap.
    bool isLeftOver = false;
    // What was picked last. Who taps there again means what lies behind it.
    Ref<SceneObject> prevTarget;
    int currentDepth = 0;
    Vector2 dragStartScreenPoint;

    float DefaultZoom = 0;
    float minZoomValue = 0;
    float maxZoomValue = 1;
    std::vector<float> snapZooms;
    // Before the last change.
    float zoomPrev = 0;
    float _zoom = 0;
    // The one zoom that is on its way, and where it ends.
    RoutineHandle zooming;
    float zoomGoal = 0;
    Vector3 scrollMod;
    Vector3 scrollOffset;
    Vector3 cameraOffset;
    // In the frame of the borders, which are turned by their angle.
    Vector2 borderCentre;
    Vector2 borderExtents{50, 50};
    float borderAngle = 0;
    bool borderApplied = false;
    float heightPerCell = 1;

    Vector3 shakeOffset;
    double shakeEndTime = 0;
    bool shakeFadeDone = true;
    // While something is shown the town stays scrolled to where it was.
    bool show = false;
    // What the view is over. The next way begins there.
    Vector3 shownPoint;
    // None is below 0.
    float zoomBeforeShow = -1;
    Ref<SceneObject> target;
    Ref<Object> showOwner;
};
template <>
inline constexpr auto enumMembers<GameCamera::ZoomLevel> =
    Members<GameCamera::ZoomLevel>({{"Close", 0}, {"Normal", 1}, {"Far", 2}, {"Swipe", 3}});
