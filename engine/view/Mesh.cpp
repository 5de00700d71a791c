#include "engine/view/Mesh.h"

#include "engine/base/Fields.h"

void Mesh::Fields(FieldVisitor& fields) {
    fields("vertices", vertices)("uv", uv)("colors", colors)("parts", parts);
}
