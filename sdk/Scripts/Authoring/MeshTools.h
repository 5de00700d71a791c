#pragma once

#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/base/Matrix4x4.h"
#include "engine/view/Mesh.h"
#include "sdk/Scripts/Authoring/ContentTool.h"

class MeshRenderer;

// Makes its object's mesh of those of others, where they stand.
class MeshCombiner : public ContentTool {
public:
    std::vector<Ref<MeshRenderer>> Meshes;

    void Fields(FieldVisitor& fields) override;
    // Nothing when the same ones were combined last.
    void Apply() override;

private:
    std::vector<Ref<MeshRenderer>> prevMeshes;
};

// Splits all meshes from its object down into one object for each of their parts.
class MeshDivider : public ContentTool {
public:
    void Apply() override;
    static void Divide(MeshRenderer* filter);
};

// Makes one mesh of all those below its object, which are switched off.
class MeshMerger : public ContentTool {
public:
    void Apply() override;
};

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
