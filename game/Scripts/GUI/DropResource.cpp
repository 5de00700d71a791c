#include "game/Scripts/GUI/DropResource.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"

void DropResource::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("image", image);
}
