#include "sdk/Scripts/Plugins/Plugin.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void Plugin::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("platforms", platforms);
}

void Plugin::OnWake() {
    if (Extensions::Contains(platforms, CurrentBundle::platform())) return;
    GetObject()->SetActive(false);
    Destroy(GetObject());
}
