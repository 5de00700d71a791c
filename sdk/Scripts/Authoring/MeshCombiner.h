#pragma once

#include <memory>
#include <vector>

#include "sdk/Scripts/Authoring/ContentTool.h"

class MeshRenderer;
struct Mesh;

// Makes its object's mesh of those of others, where they stand.
class MeshCombiner : public ContentTool {
public:
    std::vector<Ref<MeshRenderer>> Meshes;

    void Fields(FieldVisitor& fields) override;
    // Nothing when the same ones were combined last.
    void Apply() override;

    // All in one part that looks from the object as they do now. Those without a mesh are passed over.
    static std::shared_ptr<Mesh> Combined(const SceneObject* object,
                                          const std::vector<MeshRenderer*>& sources);

private:
    std::vector<Ref<MeshRenderer>> prevMeshes;
};
