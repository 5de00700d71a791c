#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSetTarget.h"

#include <algorithm>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

Vector3 PositionOf(const Ref<EntityBase>& entity) {
    return entity ? entity->ViewObjectWorldPosition() : Vector3();
}
Vector3 PositionOf(const Ref<SceneObject>& object) {
    return object ? object->Position() : Vector3();
}

template <class List, class Key>
void SortBy(List& list, Key key) {
    std::ranges::stable_sort(list, {}, [&](const auto& one) { return key(PositionOf(one)); });
}

// All but the last one left can be drawn, so two keep their order.
template <class List>
void Shuffle(List& list) {
    List rest = std::exchange(list, {});
    while (!rest.empty()) {
        auto drawn = rest.begin() + Random::Range(0, int(rest.size()) - 1);
        list.push_back(*drawn);
        rest.erase(drawn);
    }
}

template <class List>
void Sort(List& list, TutorialActionSetTarget::OrderType order) {
    const Camera* camera = Camera::Main();
    Vector3 right = camera ? camera->GetObject()->Rotation() * Vector3::Right() : Vector3::Right();
    switch (order) {
        case TutorialActionSetTarget::OrderType::NoChanged:
            break;
        case TutorialActionSetTarget::OrderType::LeftToRight:
            return SortBy(list, [&](const Vector3& position) { return Vector3::Dot(position, right); });
        case TutorialActionSetTarget::OrderType::RightToLeft:
            return SortBy(list, [&](const Vector3& position) { return -Vector3::Dot(position, right); });
        case TutorialActionSetTarget::OrderType::Random:
            return Shuffle(list);
        case TutorialActionSetTarget::OrderType::Reversed:
            std::ranges::reverse(list);
            break;
        case TutorialActionSetTarget::OrderType::CameraDistance:
            return SortBy(list, [pivot = GameCamera::instance()->GetPivot()](const Vector3& position) {
                return (position - pivot).SquaredLength();
            });
    }
}

}  // namespace

void TutorialActionSetTarget::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Type", Type)("Data", Data)("Order", Order)("AutoUpdate", AutoUpdate);
}

std::string TutorialActionSetTarget::Autoname() const {
    std::string name = TutorialAction::Autoname();
    if (Data.empty()) return name;
    switch (Type) {
        case SortType::ByEntity: {
            const EntityData* row = EntityDatabase::instance()->Item(Data[0]);
            return name + ": " + (row ? row->name : "");
        }
        case SortType::ByID:
            return name + ": " + std::to_string(Data[0]);
        case SortType::ByCategory:
            return name + ": " + std::string(NameOf(EntityCategory(Data[0])));
    }
    return name;
}

void TutorialActionSetTarget::InitStatics() {
    EntityBase::OnEntityCreate.Add(+[](EntityBase*) { UpdateTargets(); });
    EntityBase::OnEntityDestroy.Add(+[](EntityBase*, bool) { UpdateTargets(); });
}

void TutorialActionSetTarget::GetTargets(EntityList& targets, SortType type, OrderType order,
                                         const std::vector<std::uint16_t>& data) {
    const EntitiesController& town = *Player::Current()->Entities;
    targets.clear();
    for (std::uint16_t entry : data) {
        EntitiesController::EntityList found;
        if (type == SortType::ByEntity) found = town.GetEntities(int(entry));
        if (type == SortType::ByCategory) found = town.GetEntities(EntityCategory(entry));
        if (type == SortType::ByID) Extensions::AddNotNull(found, town.GetEntityByID(entry));
        targets.insert(targets.end(), found.begin(), found.end());
    }
    SortTargets(targets, order);
}

void TutorialActionSetTarget::SortTargets(EntityList& targets, OrderType order) {
    Sort(targets, order);
}

void TutorialActionSetTarget::SortTargets(ObjectList& targets, OrderType order) {
    Sort(targets, order);
}

void TutorialActionSetTarget::Begin() {
    GetTargets(Owner->Targets(), Type, Order, Data);
    for (const Ref<EntityBase>& target : LivingTargets()) {
        if (!target->ViewObject) target->ViewObjectCreate();
        // So that it can be tapped at once.
        auto data = target->GetData<ComponentMapObjectData>();
        if (data && data->mapObject) data->mapObject->RequestColliders();
    }
    TargetsChanged();
    Listeners.Erase(Root());
    if (AutoUpdate) {
        Listeners[Root()] = this;
        WhenRootStops<&TutorialActionSetTarget::OnStop>();
    }
    Complete();
}

void TutorialActionSetTarget::UpdateTargets() {
    Listeners.ForEach([](const Ref<TutorialActionSetTarget>& action) {
        if (action && action->Owner)
            GetTargets(action->Owner->Targets(), action->Type, action->Order, action->Data);
    });
}
