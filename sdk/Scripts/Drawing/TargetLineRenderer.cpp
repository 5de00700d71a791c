#include "sdk/Scripts/Drawing/TargetLineRenderer.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/LineRenderer.h"

void TargetLineRenderer::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Target", Target);
}

void TargetLineRenderer::OnWake() {
    rnd = GetComponent<LineRenderer>();
    if (!rnd) return;
    rnd->inWorldSpace = true;
    rnd->points.resize(2);
}

void TargetLineRenderer::Update() {
    if (!Target || !rnd) return;
    rnd->points = {GetObject()->Position(), Target->Position()};
}
