#include "engine/view/Renderer.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/View.h"

void Renderer::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sortingLayer", sortingLayer)("sortingOrder", sortingOrder)("material", material);
}

void Renderer::OnEnabled() {
    View::Add(this);
}
void Renderer::OnDisabled() {
    View::Remove(this);
}
Vector3 Renderer::SortingPoint() const {
    return GetObject()->Position();
}

void SortingGroup::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("sortingLayer", sortingLayer)("sortingOrder", sortingOrder);
}
