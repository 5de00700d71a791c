#include "sdk/Scripts/Map/PathSeeker.h"

#include "engine/base/Fields.h"

void PathSeeker::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("tags", rules.tags)("keepsInside", rules.keepsInside);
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
    for (const Ref<PathModifier>& modifier : modifiers) {
        if (modifier) modifier->Apply(path.empty() ? nullptr : &path);
    }
    // The callback may ask for the next way, which must not end this one.
    search = {};
    onFound(path);
}
