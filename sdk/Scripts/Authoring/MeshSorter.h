#pragma once

#include "engine/base/Enumeration.h"
#include "engine/view/Mesh.h"
#include "sdk/Scripts/Authoring/ContentTool.h"

// Puts a mesh's triangles into the order in which they are to be drawn.
class MeshSorter : public ContentTool {
public:
    enum class Method { ByCameraDistance, ByHeight };

    Method SortMethod = Method::ByCameraDistance;
    // How much each axis and each colour of the corners counts.
    Vector3 PosKoefs{1, 1, 1};
    Color ColorKoef{0, 0, 0, 0};

    void Fields(FieldVisitor& fields) override;
    void Apply() override;
    void SortMesh(Mesh& mesh) const;

private:
    struct Triangle {
        int Pnt1, Pnt2, Pnt3;
        float key;
    };
    float KeyOf(const Mesh& mesh, const Triangle& triangle) const;
};
template <>
inline constexpr auto enumMembers<MeshSorter::Method> = Members<MeshSorter::Method>({{"ByCameraDistance", 0},
                                                                                     {"ByHeight", 1}});
