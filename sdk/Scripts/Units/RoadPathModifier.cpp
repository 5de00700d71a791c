#include "sdk/Scripts/Units/RoadPathModifier.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void RoadPathModifier::Fields(FieldVisitor& fields) {
    PathModifier::Fields(fields);
    fields("AbsoluteOffsetX", AbsoluteOffsetX)("AbsoluteOffsetZ", AbsoluteOffsetZ)("Offset", Offset);
}

void RoadPathModifier::Apply(Points* path) {
    if (path) {
        *path = OffsetPath(*path);
    } else {
        Log::Warning("Can't process NULL path (has another modifier logged an error?)");
    }
}

RoadPathModifier::Points RoadPathModifier::OffsetPath(const Points& path) const {
    if (path.size() < 2) return path;
    auto at = [&](int index) { return Extensions::GetClamped(path, index); };
    Points moved{path.front()};
    for (int i = 0; i < int(path.size()); ++i) {
        Vector3 direction = i == 0 ? at(1) - at(0) : at(i) - at(i - 1);
        Vector3 smooth = direction;
        if (i > 0) smooth = 0.3f * (at(i + 2) - at(i)) + 0.7f * (at(i + 1) - at(i - 1));
        direction = direction.Normalised();
        smooth = smooth.Normalised();
        // The inner side of a bend is shorter, the outer one longer.
        float turn = direction.z * smooth.x - direction.x * smooth.z;
        float lane = Offset * (1 - 3 * std::max(turn, 0.0f) - 2 * std::min(turn, 0.0f));
        moved.push_back(at(i) + Vector3(smooth.z, 0, -smooth.x) * lane +
                        AbsoluteOffsetX * std::abs(direction.x) + AbsoluteOffsetZ * std::abs(direction.z));
    }
    return moved;
}
