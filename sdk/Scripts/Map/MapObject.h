#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Enumeration.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Game/IClickable.h"
#include "sdk/Scripts/Map/IMapObject.h"

class BoxCollider;
class ComponentMapObjectData;
class EntityBase;
class EntityData;
class EntityView;
class FloatLinearTweener;
class GraphNode;

// The presence of an entity's view on the map: its footprint on the grid, what can be touched, and how it
// answers a finger.
class MapObject : public Component, public IMapObject, public IClickable, public IClickChargeable {
public:
    enum class Type { Normal, YardUnit, Yard, FreeWalker };
    enum class AreaType { Normal, NoCheck, Clicker };
    using NodeTest = std::function<bool(const MapObject*, const EntityData*, const GraphNode*)>;

    // How deep the box of an object reaches into the ground.
    static constexpr float ColliderSinkHeight = 0.2f;

    // It can be touched now.
    inline static Static<Event<MapObject*>> OnInit;
    inline static Static<Event<MapObject*>> OnRemove;
    inline static Static<Event<>> OnAllCollidersActivated;
    // Single slots for whoever governs the map: whether a tap goes on to the entity, and what a long press
    // does.
    inline static Static<std::function<bool(MapObject*)>> onMapObjectSelect;
    inline static Static<std::function<bool(MapObject*)>> onMapObjectLongPress;
    // Once, when the object is put down.
    Event<> OnDeselect;

    bool Draggable = true;
    int Penalty = 500;
    // What grows and shrinks when the object is touched; found when it isn't authored.
    Ref<SceneObject> ScalingRoot;
    // A rule of its own for where it may stand.
    NodeTest NodeIsAvailable;
    // Cells that it covers, the free ring around it, and the ring with the next one.
    std::vector<GraphNode*> Nodes;
    std::vector<GraphNode*> SafetyNodes;
    std::vector<GraphNode*> BonusNodes;

    // Those that are on the map, in the order in which they came.
    static const std::vector<MapObject*>& ObjectList() { return objectList; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnTap() override;
    void OnLongPress() override;
    virtual void Select();
    virtual void Deselect();

    // ---- What it is ----
    SceneObject* GetSceneObject() const override { return GetObject(); }
    ComponentMapObjectData* Data() const;
    void SetData(ComponentMapObjectData* value);
    EntityBase* Entity() const;
    EntityView* View() const;
    // Of the entity's own row.
    bool IsOf(EntityCategory category) const;
    // Of what stands there, or will: a building site counts as its building.
    bool IsPlacing(EntityCategory category) const;
    Type ObjectType() const;
    AreaType AreaMethod() const;
    bool Storeable() const;
    bool UseSafety() const;
    bool IsDynamic() const override;
    // As authored, turned as it stands.
    Vector3 Size() const override;
    // The same in whole cells.
    const Vector3& MapSize() const { return mapSize; }
    void SetMapSize(const Vector3& size) { mapSize = size; }
    SceneObject* BubbleNode() const;
    bool IsClickable() const override { return isClickable; }
    void SetIsClickable(bool value);
    bool IsFlipped() const { return isFlipped; }
    // None for what stands still and has none of its own.
    BoxCollider* Collider();
    // The box in which its cells lie.
    Bounds BoundingBoxCeiledFor(const Vector3& position) const;
    Bounds BoundingBoxCeiled() const;
    Bounds BoundingBoxCeiledWithSafetyFor(const Vector3& position) const;

    // ---- Used by its data ----
    // Each time the view is shown.
    void Init();
    void ApplyToMap(bool forceClear = false);
    void SetFlipped(bool flipped, bool applyToMap = true);
    // Gives up the ground, for a view that outlives its entity's interest.
    void Leave();
    // Makes it touchable at once.
    void RequestColliders();
    void ResetCollider();
    void StartDrag(std::function<void()> onDragConfirm, std::function<void()> onDragCancel);

    // ---- Motion; without an object its own scaling root moves ----
    void Pump();
    void SelectSkipToEnd();
    void StartDisney(SceneObject* object = nullptr);
    void StopDisney(SceneObject* object = nullptr);

private:
    static Routine ActQueue();
    void Enqueue();
    void InitColliders();
    void SetCollider();
    void SizeCollider();
    void EnableColliders();
    void OnBeforeDestroy(bool isClearing);
    void UpdateMapSize();
    Vector3 AnimKoef(const Vector3& factors) const;
    void PlayStages(bool isAppearing);
    void PlayAppearance() { PlayStages(true); }
    void ResetScale();
    void SetupSelectionTweener();
    void ChangeSortingLayer();
    void RecoverSortLayer();

    void MirrorPlaces();

    inline static Static<std::vector<MapObject*>> objectList;
    // Those whose colliders are still to be set up. Who isn't waiting any more is passed over.
    inline static Static<std::deque<Ref<MapObject>>> ActivationQueue;
    inline static Static<RoutineHandle> activation;

    Ref<ComponentMapObjectData> data;
    Vector3 mapSize{1, 0, 1};
    // Of its own, for objects that move.
    Ref<BoxCollider> collider;
    std::vector<Ref<BoxCollider>> colliders;
    // What stands still has none, and needn't be set up again.
    bool areCollidersKnown = false;
    // In the activation queue.
    bool isWaiting = false;
    bool hadItsTurn = false;
    bool wasShown = false;
    bool isClickable = true;
    bool isFlipped = false;
    // A picture that faces the camera, not a model.
    bool Is2DRoot = false;
    Vector3 baseScale{1, 1, 1};
    // How much touching deforms it.
    float animationKoef = 1;
    // What puts its pictures back into their layers, while they are above the town.
    std::vector<std::function<void()>> raised;
    Ref<FloatLinearTweener> tweener;
};
template <>
inline constexpr auto enumMembers<MapObject::Type> =
    Members<MapObject::Type>({{"Normal", 0}, {"YardUnit", 1}, {"Yard", 2}, {"FreeWalker", 3}});
template <>
inline constexpr auto enumMembers<MapObject::AreaType> =
    Members<MapObject::AreaType>({{"Normal", 0}, {"NoCheck", 1}, {"Clicker", 2}});
