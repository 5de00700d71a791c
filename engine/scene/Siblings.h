#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Ref.h"

class SceneObject;

// The children of an object, or the roots of a scene. Each notes its place. Who leaves from between the
// others makes a hole, which closes when somebody looks, so that thousands may leave one by one.
class Siblings {
public:
    // Valid until somebody joins or leaves.
    std::span<const Ref<SceneObject>> All() const {
        if (holes > 0) CloseHoles();
        return std::span(objects).subspan(first);
    }
    int Count() const { return int(objects.size() - first - holes); }
    // Throws when there is no such place.
    SceneObject* At(int index) const;
    // -1 when the object isn't here.
    int IndexOf(const SceneObject* object) const;

    void Reserve(int count) { objects.reserve(std::size_t(count)); }
    void Add(SceneObject* object);
    // Both leave alone who isn't here, as when a scene that ends has let go of its roots.
    void Remove(const SceneObject* object);
    // The index is clamped to the places there are.
    void Move(SceneObject* object, int index);

private:
    bool Has(const SceneObject* object) const;
    void CloseHoles() const;

    mutable std::vector<Ref<SceneObject>> objects;
    mutable std::uint32_t first = 0;  // all before it have left
    mutable std::uint32_t holes = 0;  // behind it
};
