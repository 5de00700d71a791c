#include "sdk/Scripts/Drawing/SortingGroupSorter.h"

#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SortingGroup.h"
#include "sdk/Scripts/Drawing/SpriteSorter.h"

void SortingGroupSorter::OnEnabled() {
    sortingRoutine.Stop();
    sortingRoutine = StartRoutine(this, Sort());
}

void SortingGroupSorter::OnDisabled() {
    sortingRoutine.Stop();
}

void SortingGroupSorter::Scan() {
    childGroups.clear();
    for (const Ref<SceneObject>& child : GetObject()->Children()) {
        if (auto group = child->GetComponentInChildren<SortingGroup>()) childGroups.emplace_back(group);
    }
    auto own = GetComponent<SortingGroup>();
    if (!own && !childGroups.empty()) GetObject()->AddComponent<SortingGroup>();
    if (own && childGroups.empty()) DestroyNow(own);
    seenTree = GetObject()->TreeVersion();
}

Routine SortingGroupSorter::Sort() {
    co_await NextFrame();
    Vector3 towards = SpriteSorter::TowardsCamera();
    Scan();
    while (true) {
        co_await Seconds(0.5);
        if (seenTree != GetObject()->TreeVersion()) Scan();
        for (const Ref<SortingGroup>& group : childGroups) {
            if (group)
                group->sortingOrder = RoundEven(Vector3::Dot(towards, group->GetObject()->LocalPosition()));
        }
    }
}
