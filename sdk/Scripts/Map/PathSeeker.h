#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Map/PathGrid.h"
#include "sdk/Scripts/Map/PathModifier.h"

// Looks for ways across the town for its object. The answer comes in the next frame.
class PathSeeker : public Component {
public:
    using Points = std::vector<Vector3>;
    using Callback = std::function<void(const Points& path)>;

    PathRules rules;
    // Corners become bends, for those that can't turn on the spot.
    bool roundsCorners = false;

    void Fields(FieldVisitor& fields) override;

    // The callback gets the centres of all cells on the way, or no point when there is none. Who may stray
    // ends at the very point, such as a door. An earlier search that isn't answered yet is given up, as it is
    // when the object is switched off.
    void StartPath(const Vector3& from, const Vector3& to, Callback onFound);
    void ReleasePath() { search.Stop(); }
    void RegisterModifier(PathModifier* modifier);

private:
    Routine Search(Vector3 from, Vector3 to, Callback onFound);

    std::vector<Ref<PathModifier>> modifiers;
    RoutineHandle search;
};
