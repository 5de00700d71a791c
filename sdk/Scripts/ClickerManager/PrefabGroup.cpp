/*
 * Names the fields of a prefab group and of its clicker kinds, with the base group's fields
 * visited first.
 */
#include "sdk/Scripts/ClickerManager/PrefabGroup.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

void ClickerObjectInfo::Fields(FieldVisitor& fields) {
    fields("ObjectMode", ObjectMode)("Postfix", Postfix)("Object", Object)("Icon", Icon);
}

void PrefabGroup::Fields(FieldVisitor& fields) {
    ClickerGroup::Fields(fields);
    fields("Clickers", Clickers);
}
