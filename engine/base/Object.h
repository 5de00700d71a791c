#pragma once

#include <cstdint>
#include <string>
#include <utility>

class ClassInfo;
class FieldVisitor;

// Says which object is meant and whether it is still there. Generations are never reset, so a handle to a
// dead object stays dead for good.
struct ObjectHandle {
    std::uint32_t slot = 0;
    std::uint32_t generation = 0;

    inline bool IsAlive() const;
    bool operator==(const ObjectHandle&) const = default;
};

// Everything the engine owns: scene objects, components, data assets, entities. Make them with Create<T>, end
// them with Destroy or DestroyNow, keep them in Ref<T>.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() = default;

    // Shown in log lines.
    virtual std::string DisplayName() const;
    // Names the authored fields, and the methods that may be called by name. Overriders call their base
    // first.
    virtual void Fields(FieldVisitor& fields);

    const ClassInfo& GetClass() const { return *classInfo; }
    ObjectHandle Handle() const { return handle; }
    bool IsAlive() const { return handle.IsAlive(); }

    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);

protected:
    Object();

    // Runs the destroy hooks of this object and all it owns, then Invalidate on each.
    virtual void Teardown() { Invalidate(); }
    // From here on all references read none. The memory lives until the frame ends.
    void Invalidate();

private:
    friend void DestroyNow(Object*);
    template <class T, class... Args>
    friend T* Create(Args&&... args);

    const ClassInfo* classInfo = nullptr;
    ObjectHandle handle;
};

class ObjectTable {
public:
    static bool IsAlive(ObjectHandle handle) { return generations[handle.slot] == handle.generation; }

private:
    friend class Object;

    static ObjectHandle Enter();
    static void Leave(Object* object);

    // Slot 0 is none and never matches a handle's generation 0.
    static std::uint32_t* generations;
};

inline bool ObjectHandle::IsAlive() const {
    return ObjectTable::IsAlive(*this);
}

// The object stays readable until the frame ends, or until the game time `seconds` from now. None is
// accepted.
void Destroy(Object* object, float seconds = 0);
// Runs the destroy hooks, in which references still work; when it returns all of them read none.
// The memory is freed when the frame ends, so a method may destroy its own object and go on.
void DestroyNow(Object* object);
// The last step of each frame: condemned objects go, memory is freed.
void FreeDestroyedObjects();
