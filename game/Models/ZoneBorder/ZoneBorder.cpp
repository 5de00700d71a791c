#include "game/Models/ZoneBorder/ZoneBorder.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void ZoneBorder::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("trans", trans);
}

void ZoneBorder::OnEnabled() {
    if (trans) trans->SetActive(true);
}

void ZoneBorder::OnDisabled() {
    // It may have gone first with its scene.
    if (trans) trans->SetActive(false);
}
