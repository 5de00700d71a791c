#include "sdk/Scripts/Map/MapObject.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/world/BoxCollider.h"
#include "game/Scripts/GUI/TweenScaleDisney.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Highlighting/SelectionHighlight.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Map/GraphNode.h"
#include "sdk/Scripts/Map/LayersManager.h"
#include "sdk/Scripts/Map/Map.h"
#include "sdk/Scripts/Map/Road/RoadHighlight.h"
#include "sdk/Scripts/Tools/FloatLinearTweener.h"
#include "sdk/Scripts/Tools/VectorExtensions.h"
#include "sdk/Scripts/Units/Unit.h"
#include "sdk/Scripts/Units/UnitPathPosition.h"

namespace {

// Above all that stands in the town, below its bubbles.
constexpr int overlayLayer = 3;
constexpr int collidersPerFrame = 4;

// The first of its kind within two steps down, but not among the views of child entities.
Ref<Billboard> FindBillboard(const SceneObject* object, int maxDepth) {
    if (auto found = object->GetComponent<Billboard>()) return found;
    if (maxDepth < 1) return nullptr;
    for (const Ref<SceneObject>& child : object->Children()) {
        if (child->name == "childs") continue;
        if (auto found = FindBillboard(child, maxDepth - 1)) return found;
    }
    return nullptr;
}

}  // namespace

void MapObject::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Draggable", Draggable)("Penalty", Penalty)("ScalingRoot", ScalingRoot);
}

// ---- Life ----

void MapObject::OnWake() {
    GetObject()->layer = LayersManager::clickableLayer;
    if (ScalingRoot) {
        baseScale = Extensions::Abs(ScalingRoot->LocalScale());
        return;
    }
    auto billboard = FindBillboard(GetObject(), 2);
    Is2DRoot = billboard && billboard->IsEnabled();
    ScalingRoot = billboard ? billboard->GetObject() : GetObject();
    if (billboard) baseScale = Extensions::Abs(ScalingRoot->LocalScale());
}

void MapObject::OnEnabled() {
    objectList.push_back(this);
}

void MapObject::OnDisabled() {
    ResetScale();
    std::erase(objectList, this);
    for (GraphNode* node : SafetyNodes) std::erase(node->SafetyZones, this);
    SafetyNodes.clear();
    // What was held over others that stand there leaves them their ground.
    for (GraphNode* node : Nodes) {
        if (node->mapObject == this) node->SetOwner(nullptr);
    }
    Nodes.clear();
    BonusNodes.clear();
    isWaiting = false;
    OnRemove(this);
}

void MapObject::OnBeforeDestroy(bool isClearing) {
    if (!isClearing) Leave();
}

void MapObject::Leave() {
    // At once, for what stands there next may ask for the ground in the same frame.
    SetEnabled(false);
    for (const Ref<BoxCollider>& one : colliders) Destroy(one);
    Destroy(this);
}

void MapObject::ResetScale() {
    if (ScalingRoot)
        ScalingRoot->SetLocalScale(Vector3::Scale(baseScale, Extensions::Sign(ScalingRoot->LocalScale())));
}

void MapObject::UpdateMapSize() {
    if (data) mapSize = Extensions::CeilXZ(data->MapSize());
}

void MapObject::Init() {
    if (wasShown) {
        ResetScale();
        Nodes.clear();
        SafetyNodes.clear();
        BonusNodes.clear();
        ApplyToMap();
    } else {
        wasShown = true;
        // The view of somebody who walks about may belong to somebody else by then.
        if (!IsDynamic()) Entity()->OnThisEntityDestroy.Add(this, &MapObject::OnBeforeDestroy);
        UpdateMapSize();
        animationKoef = std::min(1.0f, 3 / (mapSize.x / 2 + mapSize.z / 2));
    }
    // Also when it went before its turn came.
    if (!hadItsTurn) Enqueue();
    PlayAppearance();
}

// ---- What it is ----

ComponentMapObjectData* MapObject::Data() const {
    return data;
}
void MapObject::SetData(ComponentMapObjectData* value) {
    data = value;
}

EntityBase* MapObject::Entity() const {
    return data ? data->Entity().Get() : nullptr;
}

EntityView* MapObject::View() const {
    return Entity() ? Entity()->ViewObject.Get() : nullptr;
}

bool MapObject::IsOf(EntityCategory category) const {
    return Entity() && Entity()->EntityData()->Category() == category;
}

bool MapObject::IsPlacing(EntityCategory category) const {
    return Entity() && Entity()->PlacedData()->Category() == category;
}

MapObject::Type MapObject::ObjectType() const {
    return data ? data->ObjectType : Type::FreeWalker;
}
MapObject::AreaType MapObject::AreaMethod() const {
    return data ? data->AreaMethod : AreaType::NoCheck;
}
bool MapObject::Storeable() const {
    return data && data->Storeable;
}
bool MapObject::UseSafety() const {
    return data && data->UseSafety;
}
bool MapObject::IsDynamic() const {
    return (data && data->IsDynamic) || ObjectType() == Type::YardUnit || ObjectType() == Type::FreeWalker;
}
Vector3 MapObject::Size() const {
    return data ? data->MapSize() : Vector3();
}
SceneObject* MapObject::BubbleNode() const {
    return Entity() ? Entity()->BubbleNode() : nullptr;
}

Bounds MapObject::BoundingBoxCeiledFor(const Vector3& position) const {
    return {position + Vector3(0, (mapSize.y - ColliderSinkHeight) / 2, 0),
            {mapSize.x, mapSize.y + ColliderSinkHeight, mapSize.z}};
}
Bounds MapObject::BoundingBoxCeiled() const {
    return BoundingBoxCeiledFor(GetObject()->Position());
}
Bounds MapObject::BoundingBoxCeiledWithSafetyFor(const Vector3& position) const {
    Bounds box = BoundingBoxCeiledFor(position);
    return {box.center, box.Size() + Vector3(2, 0, 2)};
}

// ---- Colliders ----

void MapObject::Enqueue() {
    if (std::exchange(isWaiting, true)) return;
    // What players built comes before what stood there from the start.
    bool isScenery = Entity()->IsDefault() && !IsOf(EntityCategory::None);
    ActivationQueue.insert(isScenery ? ActivationQueue.end() : ActivationQueue.begin(), this);
    if (!activation.IsRunning()) activation = StartRoutine(Map::instance(), ActQueue());
}

// A town with many objects doesn't stand still while they become touchable.
Routine MapObject::ActQueue() {
    co_await Seconds(0.15);
    int made = 0;
    while (!ActivationQueue.empty()) {
        Ref<MapObject> next = ActivationQueue.front();
        ActivationQueue.pop_front();
        if (!next || !next->isWaiting) continue;
        next->InitColliders();
        if (++made % collidersPerFrame == 0) co_await NextFrame();
    }
    activation = RoutineHandle();
    OnAllCollidersActivated();
}

void MapObject::InitColliders() {
    hadItsTurn = true;
    isWaiting = false;
    if (isClickable) return SetCollider();
    for (BoxCollider* one : GetObject()->GetComponents<BoxCollider>()) one->SetEnabled(false);
    // Nobody can tap it, but it has its ground.
    ApplyToMap();
}

void MapObject::SetCollider() {
    if (IsDynamic()) {
        if (!collider) collider = GetObject()->AddComponent<BoxCollider>();
        SizeCollider();
    }
    areCollidersKnown = true;
    colliders.clear();
    for (BoxCollider* one : GetObject()->GetComponents<BoxCollider>()) colliders.emplace_back(one);
    EnableColliders();
    isWaiting = false;
    ApplyToMap();
    OnInit(this);
}

void MapObject::SizeCollider() {
    Vector3 size = Size();
    if (Is2DRoot && ScalingRoot == GetObject()) {
        collider->center = {0, size.y / 2, 0};
        collider->size = size * (std::sqrt(size.x * size.x + size.y * size.y) / size.x);
    } else {
        collider->center = {0, (size.y - ColliderSinkHeight) / 2, 0};
        collider->size = {size.x, size.y + ColliderSinkHeight, size.z};
    }
}

void MapObject::EnableColliders() {
    for (const Ref<BoxCollider>& one : colliders) {
        if (one) one->SetEnabled(isClickable);
    }
}

BoxCollider* MapObject::Collider() {
    if (!collider) SetCollider();
    return collider;
}

void MapObject::RequestColliders() {
    if (!areCollidersKnown) SetCollider();
}

void MapObject::ResetCollider() {
    if (collider) SizeCollider();
    ApplyToMap();
}

void MapObject::SetIsClickable(bool value) {
    if (isClickable == value) return;
    isClickable = value;
    if (!areCollidersKnown && hadItsTurn) {
        SetCollider();
    } else {
        EnableColliders();
    }
}

// ---- Place ----

void MapObject::ApplyToMap(bool forceClear) {
    // Whoever hears that it has left may still ask for it.
    if (!IsEnabled() || IsPlacing(EntityCategory::Fence)) return;
    Map::ApplyNavArea(BoundingBoxCeiled(), this, false, forceClear);
}

void MapObject::SetFlipped(bool flipped, bool applyToMap) {
    if (isFlipped == flipped) return;
    isFlipped = flipped;
    if (Is2DRoot) {
        ScalingRoot->SetLocalScale({flipped ? -baseScale.x : baseScale.x, baseScale.y, baseScale.z});
        MirrorPlaces();
    }
    UpdateMapSize();
    Map::SnapToNavGrid(this);
    if (!applyToMap) return;
    // Another building that turns, or comes into view, while one is being moved isn't given to the finger.
    if (Map::instance() && Map::instance()->CurrenltyDragged() == this) {
        Map::instance()->SwitchDrag(this);
    } else if (hadItsTurn) {
        ApplyToMap();
    }
}

// Where animals stand and walk is part of the picture, and so are they.
void MapObject::MirrorPlaces() {
    auto mirror = [](SceneObject* object) {
        object->SetLocalPosition(Extensions::FlipXZ(object->LocalPosition()));
    };
    for (UnitPathPosition* place : GetObject()->GetComponentsInChildren<UnitPathPosition>(true)) {
        std::swap(place->Size.x, place->Size.y);
        mirror(place->GetObject());
    }
    for (Unit* unit : GetObject()->GetComponentsInChildren<Unit>(true)) mirror(unit->GetObject());
}

void MapObject::StartDrag(std::function<void()> onDragConfirm, std::function<void()> onDragCancel) {
    Map::instance()->StartDrag(this, std::move(onDragConfirm), std::move(onDragCancel));
}

// ---- Fingers ----

void MapObject::OnTap() {
    if (data) data->OnObjectSelect();
}

void MapObject::OnLongPress() {
    if (!Draggable) return;
    if (onMapObjectLongPress) onMapObjectLongPress(this);
    Select();
}

void MapObject::Select() {
    Pump();
    SelectionHighlight::Hide();
    RoadHighlight::Hide();
    SetupSelectionTweener();
    ChangeSortingLayer();
    tweener->PlayForward();
}

void MapObject::Deselect() {
    OnDeselect();
    SelectionHighlight::Hide();
    if (tweener) tweener->PlayReverse();
}

// The object rises a little and becomes translucent, so that the ground below can be seen.
void MapObject::SetupSelectionTweener() {
    if (tweener) return;
    tweener = GetObject()->AddComponent<FloatLinearTweener>();
    if (GetObject()->ChildCount() == 0) return tweener->Set(1, 1, 0.6f, 2.5f, 2.5f, {});
    Ref<SceneObject> whole = GetObject();
    Ref<SceneObject> part = GetObject()->GetChild(0);
    Vector3 rest = part->LocalPosition();
    auto apply = [whole, part, rest](float value) {
        for (SpriteRenderer* one : whole->GetComponentsInChildren<SpriteRenderer>(true)) one->color.a = value;
        Vector3 up = rest + Vector3::Up();
        if (part) part->SetLocalPosition(up + (rest - up) * std::min(1.0f, value * value));
    };
    auto finish = [self = Ref(this), made = tweener](bool isForward) {
        if (isForward) return;
        if (self && self->data) self->data->Pump();
        DestroyNow(made);
    };
    tweener->Set(1, 1, 0.6f, 2.5f, 2.5f, apply, finish);
}

void MapObject::SelectSkipToEnd() {
    if (tweener) tweener->value = tweener->to;
}

void MapObject::ChangeSortingLayer() {
    if (!raised.empty()) return;
    auto raise = [this](const auto& parts) {
        for (auto* part : parts) {
            int layer = std::exchange(part->sortingLayer, std::max(part->sortingLayer, overlayLayer));
            raised.push_back([part = Ref(part), layer] {
                if (part) part->sortingLayer = layer;
            });
        }
    };
    raise(GetObject()->GetComponentsInChildren<SpriteRenderer>(true));
    raise(GetObject()->GetComponentsInChildren<SortingGroup>(true));
    OnDeselect.Add(this, &MapObject::RecoverSortLayer);
}

void MapObject::RecoverSortLayer() {
    for (const auto& lower : raised) lower();
    raised.clear();
    OnDeselect.Remove(this, &MapObject::RecoverSortLayer);
}

// ---- Motion ----

// Large objects change their shape less.
Vector3 MapObject::AnimKoef(const Vector3& factors) const {
    return Vector3::One() + (factors - Vector3::One()) * animationKoef;
}

void MapObject::PlayStages(bool isAppearing) {
    // It hasn't woken yet: nobody sees it.
    if (!ScalingRoot) return;
    auto stage = [this](float across, float up) { return AnimKoef({across, up, Is2DRoot ? 1 : across}); };
    Vector3 first = isAppearing ? Vector3(0.2f, 0.2f, Is2DRoot ? 1 : 0.2f) : Vector3::One();
    TweenScaleMulti::Begin(ScalingRoot, 0.3f, Is2DRoot ? baseScale : Vector3::One(),
                           {first, stage(1.1f, 0.8f), stage(0.95f, 1.1f), Vector3::One()});
}

void MapObject::Pump() {
    PlayStages(false);
}

void MapObject::StartDisney(SceneObject* object) {
    Vector3 base = object || Is2DRoot ? baseScale : Vector3::One();
    TweenScaleDisney::Begin(object ? object : ScalingRoot.Get(), 2, base,
                            {{1, 1, 1}, {1.05f, 0.95f, 1.05f}, {0.95f, 1.05f, 0.95f}, {1, 1, 1}});
}

void MapObject::StopDisney(SceneObject* object) {
    TweenScaleDisney::Stop(object ? object : ScalingRoot.Get());
}
