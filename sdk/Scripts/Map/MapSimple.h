#pragma once

#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Map/IMapObject.h"

// Who answers a tap on a cell of the ground: what stands there, and before it what is tall enough to hide the
// cell from the camera. It also knows to which area a cell belongs.
class MapSimple : public Component {
public:
    struct Point {
        int X = 0;
        int Y = 0;
        bool operator==(const Point&) const = default;
    };

    // Whether an object covers a point of a cell; none is everywhere. Its cells share one.
    using CollisionChecker = std::shared_ptr<const std::function<bool(const Vector3&)>>;

    class Node {
    public:
        struct NodeElement {
            IMapObject* Object;
            int Priority;
            MapSimple::CollisionChecker CollisionChecker;
        };
        int AreaIndex = -1;

        int Count() const { return int(Objects.size()); }
        // Higher priorities first, of equal ones what is drawn over the others.
        void Add(IMapObject* object, int priority, MapSimple::CollisionChecker checker = nullptr);
        void Remove(const IMapObject* object);
        IMapObject* GetObject(const Vector3& point, int depth) const;
        std::vector<IMapObject*> GetObjects(const Vector3& point, int depth) const;

    private:
        static bool IsHit(const NodeElement& element, const Vector3& point);
        std::vector<NodeElement> Objects;
    };

    // By how much its cells are shifted against the grid's: with (-0.5, 0, -0.5) both lie on each other.
    Vector3 HalfGrid{0.5f, 0, 0.5f};

    static Ref<MapSimple> instance() { return current; }
    static void InitStatics();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

    Point World2Map(const Vector3& point) const;
    Vector3 Map2World(Point point) const;
    // None outside the grid, or when nothing was ever put there. It reaches beyond the ground as far as tall
    // objects rise above its edge.
    Node* Item(Point point, bool createOnNull = false);

    // The one that is touched; with a greater depth the next ones behind it.
    IMapObject* GetObject(const Vector3& point, int depth);
    std::vector<IMapObject*> GetObjects(const Vector3& point, int depth);

    // With all the cells that it hides.
    void ObjectAdd(IMapObject* object, int baseDepth = 0);
    void ObjectAdd(IMapObject* object, const Vector3& point, int depth);
    void ObjectPut(IMapObject* object, int baseDepth = 0);
    void ObjectPut(IMapObject* object, const Vector3& point, int depth);
    void ObjectRemove(IMapObject* object);

    void AreaSet(const Bounds& box, int index);
    void SetArea(Point point, int index);
    int AreaGet(const Vector3& point);

private:
    inline static Instance<MapSimple> current;

    void SetNode(IMapObject* object, Point point, int priority, const CollisionChecker& checker);
    void Unlink(const IMapObject* object);

    int mapWidth = 0;
    int mapHeight = 0;
    std::vector<std::unique_ptr<Node>> mapGrid;
    float heightPerCell = 1;
    float cameraXKoef = 1;
    Bounds sceneBounds{{0.5f, 0, 0.5f}, {100, 100, 100}};
    std::unordered_map<const IMapObject*, std::vector<Node*>> nodeLinks;
};
