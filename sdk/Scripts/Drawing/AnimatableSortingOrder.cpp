#include "sdk/Scripts/Drawing/AnimatableSortingOrder.h"

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/SpriteRenderer.h"

void AnimatableSortingOrder::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sortingLayer", sortingLayer);
}

void AnimatableSortingOrder::OnWake() {
    sr = GetComponent<Renderer>();
    sg = GetComponent<SortingGroup>();
    if (sr) sortingLayer = float(sr->sortingOrder);
    if (sg) sortingLayer = float(sg->sortingOrder);
}

void AnimatableSortingOrder::OnEnabled() {
    StopRoutines(this);
    if (sr || sg) StartRoutine(this, Write());
}

Routine AnimatableSortingOrder::Write() {
    while (true) {
        if (sr) sr->sortingOrder = Truncate(sortingLayer);
        if (sg) sg->sortingOrder = Truncate(sortingLayer);
        co_await Seconds(0.08);
    }
}
