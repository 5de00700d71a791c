#pragma once

#include <memory>
#include <vector>

#include "engine/base/Rect.h"
#include "engine/base/Vector2.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Mesh.h"

class GraphNode;
class MeshRenderer;

// Covers cells of the ground with tiles. Each shows what lies beside it: an edge, a corner or more of the
// same.
class TiledGrid : public Component {
public:
    using Nodes = std::vector<GraphNode*>;
    // Borders and corners are the sum of the sides where nothing is: 1 is +x, 2 -z, 4 -x, 8 +z.
    enum PatternType {
        Center = 0,
        Border0 = 1,
        Border90 = 2,
        Corner0 = 3,
        Border180 = 4,
        Corner90 = 6,
        Border270 = 8,
        Corner270 = 9,
        Corner180 = 12,
        Empty = 15,
        InvCorner0 = 16,
        InvCorner90 = 17,
        InvCorner180 = 18,
        InvCorner270 = 19,
        PatternCount = 20
    };
    // Where the tile lies in the picture, as shares from its lower left corner. Without a size it isn't
    // drawn.
    std::vector<Rect> patterns;
    // Rows of inner tiles become one.
    bool OptimizeCenter = true;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // At once; no cells hide it.
    void Apply(const Nodes& nodes);
    // Fades from what was there. The last call decides.
    void ApplySoft(const Nodes& nodes);

private:
    std::shared_ptr<Mesh> MakeMesh(const Nodes& nodes) const;
    Routine Fade(bool isVisible);

    Ref<MeshRenderer> renderer;
    // Its picture while it fades out.
    std::shared_ptr<Mesh> next;
};
