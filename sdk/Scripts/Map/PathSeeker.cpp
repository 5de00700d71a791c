#include "sdk/Scripts/Map/PathSeeker.h"

#include <cmath>

#include "engine/base/Fields.h"

namespace {

// Each bend begins at the point before its corner and ends at the one after it.
PathSeeker::Points RoundCorners(const PathSeeker::Points& path) {
    constexpr int steps = 4;
    PathSeeker::Points round;
    for (std::size_t i = 0; i < path.size(); ++i) {
        bool isEnd = i == 0 || i + 1 == path.size();
        if (isEnd || path[i] - path[i - 1] == path[i + 1] - path[i]) {
            round.push_back(path[i]);
            continue;
        }
        for (int step = 1; step < steps; ++step) {
            float share = float(step) / steps;
            round.push_back(Vector3::Lerp(Vector3::Lerp(path[i - 1], path[i], share),
                                          Vector3::Lerp(path[i], path[i + 1], share), share));
        }
    }
    return round;
}

bool IsInCell(const Vector3& point, const Vector3& centre) {
    return std::abs(point.x - centre.x) <= 0.5f && std::abs(point.z - centre.z) <= 0.5f;
}

}  // namespace

void PathSeeker::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("tags", rules.tags)("strayCost", rules.strayCost)("keepsInside", rules.keepsInside);
    fields("roundsCorners", roundsCorners);
}

void PathSeeker::StartPath(const Vector3& from, const Vector3& to, Callback onFound) {
    search.Stop();
    search = StartRoutine(this, Search(from, to, std::move(onFound)));
}

void PathSeeker::RegisterModifier(PathModifier* modifier) {
    modifiers.push_back(modifier);
}

Routine PathSeeker::Search(Vector3 from, Vector3 to, Callback onFound) {
    co_await NextFrame();
    Points path;
    for (GraphNode* node : PathGrid::FindPath(from, to, rules)) path.push_back(node->position);
    if (rules.strayCost >= 0 && !path.empty() && IsInCell(to, path.back())) {
        if (path.size() > 1) path.pop_back();
        path.push_back(to);
    }
    if (roundsCorners) path = RoundCorners(path);
    for (const Ref<PathModifier>& modifier : modifiers) {
        if (modifier) modifier->Apply(path.empty() ? nullptr : &path);
    }
    // The callback may ask for the next way, which must not end this one.
    search = {};
    onFound(path);
}
