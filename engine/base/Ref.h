#pragma once

#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Object.h"

class NullReference : public std::runtime_error {
public:
    explicit NullReference(const std::string& name)
        : std::runtime_error("Reference to " + name + " is none") {}
};

[[noreturn]] void ThrowNullReference(const std::type_info& type);

// What fields and containers hold of an engine object, or of an interface that an engine object implements.
// Reads as none as soon as the object is destroyed. Never use one as a key: its value changes when the object
// dies.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : pointer(object), handle(HandleOf(object)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
        : pointer(other.pointer), handle(other.handle) {}

    T* Get() const { return handle.IsAlive() ? pointer : nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const {
        T* object = Get();
        if (!object) ThrowNullReference(typeid(T));
        return object;
    }
    T& operator*() const { return *operator->(); }

private:
    template <class U>
    friend class Ref;

    static ObjectHandle HandleOf(T* object) {
        if (!object) return {};
        if constexpr (std::is_base_of_v<Object, T>) {
            return object->Handle();
        } else {
            auto* whole = dynamic_cast<const Object*>(object);
            return whole ? whole->Handle() : ObjectHandle{};
        }
    }

    T* pointer = nullptr;
    ObjectHandle handle;
};
