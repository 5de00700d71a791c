/*
 * Lists a mesh's fields and checks that its lists fit together, so that renderers can use its
 * indices unchecked.
 */
#include "engine/view/Mesh.h"

#include "engine/base/Fields.h"

void Mesh::Fields(FieldVisitor& fields) {
    fields("vertices", vertices)("uv", uv)("colors", colors)("parts", parts);
}

std::string Mesh::FindFault() const {
    for (auto [name, count] : {std::pair("uv", uv.size()), {"colors", colors.size()}}) {
        if (count != 0 && count != vertices.size())
            return std::string("\"") + name + "\" has " + std::to_string(count) + " for " +
                   std::to_string(vertices.size()) + " vertices";
    }
    for (const std::vector<int>& part : parts) {
        for (int vertex : part) {
            // Negative numbers are caught first, as the cast would make them huge.
            if (vertex < 0 || std::size_t(vertex) >= vertices.size())
                return "There is no vertex " + std::to_string(vertex) + " of " +
                       std::to_string(vertices.size()) + ", counted from 0";
        }
    }
    // Empty means that no fault was found.
    return "";
}
