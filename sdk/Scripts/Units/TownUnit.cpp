#include "sdk/Scripts/Units/TownUnit.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Scripts/Units/NavAgent.h"
#include "sdk/Scripts/Units/UnitAppearance.h"

namespace {

// Everybody by the square of ground on which he stood when the frame began, so that each looks only at those
// around him. It is a little wider than the distance that they keep.
struct Crowd {
    using Square = std::pair<int, int>;
    static constexpr float side = 2.5f;

    std::map<Square, Unit::UnitList> squares;
    std::int64_t frame = -1;

    static Square SquareOf(const Unit& unit) {
        // A damaged record may put somebody so far out that the squares around him have no numbers.
        constexpr float outermost = 1e6f;
        const Vector3 place = unit.Trans->LocalPosition() * (1 / side);
        return {RoundDown(std::clamp(place.x, -outermost, outermost)),
                RoundDown(std::clamp(place.z, -outermost, outermost))};
    }
    void Update() {
        if (frame == Time::Frame()) return;
        frame = Time::Frame();
        squares.clear();
        for (const Ref<Unit>& unit : TownUnit::Units) squares[SquareOf(*unit)].push_back(unit);
    }
};
Static<Crowd> crowd;

}  // namespace

void TownUnit::Fields(FieldVisitor& fields) {
    Unit::Fields(fields);
    fields("speed", speed)("MoveAroundWithNavigator", MoveAroundWithNavigator);
    fields("IncludeInAvoidanceList", IncludeInAvoidanceList);
}

void TownUnit::OnWake() {
    Unit::OnWake();
    OnStop.Add(this, &TownUnit::OnStopped);
    OnMove.Add(this, &TownUnit::OnMoved);
    navAgent = GetComponent<NavAgent>();
    if (!navAgent) return;
    navAgent->onStop = [self = Ref<TownUnit>(this)] {
        if (self) self->RaiseStop();
    };
    navAgent->onMove.Add(this, &TownUnit::OnAgentMove);
}

void TownUnit::OnEnabled() {
    if (IncludeInAvoidanceList) Units.emplace_back(this);
    OnThisEnabled();
}

void TownUnit::OnDisabled() {
    Unit::OnDisabled();
    std::erase(Units, Ref<Unit>(this));
}

Unit::UnitList TownUnit::GetNeighbours() const {
    crowd.Update();
    const auto [x, z] = Crowd::SquareOf(*this);
    UnitList found;
    for (int column = x - 1; column <= x + 1; ++column) {
        for (int row = z - 1; row <= z + 1; ++row) {
            auto square = crowd.squares.find({column, row});
            if (square != crowd.squares.end())
                found.insert(found.end(), square->second.begin(), square->second.end());
        }
    }
    return found;
}

bool TownUnit::IsNavigating() const {
    return navAgent && navAgent->IsMoving();
}

// ---- Walks ----

void TownUnit::StopWalking() {
    if (navAgent) navAgent->Stop();
    Unit::StopWalking();
}

void TownUnit::Stop() {
    StopWalking();
    if (IsMoving) RaiseStop();
}

bool TownUnit::Move(const Vector3& point) {
    return Move(std::vector{point});
}

bool TownUnit::Move(const std::vector<Vector3>& points) {
    if (!MoveAroundWithNavigator) return Unit::Move(points);
    StopWalking();
    IsMoving = true;
    return navAgent && navAgent->MoveToPoint(points);
}

void TownUnit::MoveAround(const UnitPath* path, UnitPathPosition* first) {
    if (path && !path->IsEmtpy()) return Unit::MoveAround(path, first);
    if (!first) return;
    SceneObject* parent = MoveAroundWithNavigator ? nullptr : Trans->GetParent();
    Move(first->GetRandomPoint(parent != nullptr, parent));
}

void TownUnit::MoveStart(const Vector3& destination) {
    Vector3 point = WorldPoint(destination);
    if (MoveAroundWithNavigator && navAgent) navAgent->MoveToPoint({point});
    OnMove(this, point);
}

void TownUnit::MoveStep(SceneObject* transform, const Vector3& destination, float speed) {
    if (!IsNavigating()) Unit::MoveStep(transform, destination, speed);
}

void TownUnit::MoveStop() {
    Unit::MoveStop();
    if (IsNavigating()) navAgent->Stop();
}

bool TownUnit::IsBuildingAhead(const Vector3& destination) const {
    return !MoveAroundWithNavigator && Unit::IsBuildingAhead(destination);
}

// ---- What it hears of itself ----

void TownUnit::OnStopped(Unit*) {
    if (appearance) appearance->OnStop();
    IsMoving = false;
    MoveVector = {};
}

void TownUnit::OnMoved(Unit*, Vector3 point) {
    IsMoving = true;
    if (appearance) appearance->OnMove(point, 1);
    if (View()) DoLocalAvoidance();
}

void TownUnit::OnAgentMove(const Vector3& corner) {
    OnMove(this, corner);
    Vector3 position = GetObject()->Position();
    if (auto fences = HouseFenceBuilder::Instance()) fences->OnMobMove(navAgent, position, corner);
    MoveVector = corner - position;
    GetObject()->SetPosition(Vector3::StepTowards(position, corner, speed * Time::Delta()));
}
