#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/base/Object.h"

class Component;

// Which hooks of Component a class overrides, so that only those are called.
struct HookSet {
    bool start = false;
    bool update = false;
    bool updateLate = false;
    bool physicsStep = false;
};

// What the program knows of a class at run time. Every class that content, saves or other code must find by
// name is registered once, in its folder's RegisterClasses: Classes::Add<Spinner, Component>().
class ClassInfo {
public:
    // Content and saves know a nested class by its own name alone.
    std::string name;
    bool isRegistered = false;
    const ClassInfo* base = nullptr;
    // Components of lower numbers wake and update before others.
    int wakeOrder = 0;
    // None for classes that can't be made by name.
    Object* (*create)() = nullptr;
    // Texts that hold for the whole class, such as the short name of its section in saves.
    std::map<std::string, std::string, std::less<>> texts;
    HookSet hooks;

    bool IsA(const ClassInfo& other) const {
        for (const ClassInfo* info = this; info; info = info->base) {
            if (info == &other) return true;
        }
        return false;
    }
    // The class's own text or its nearest base's; empty when none has it.
    const std::string& Text(std::string_view key) const;

    ClassInfo& WakeOrder(int order) {
        wakeOrder = order;
        return *this;
    }
    ClassInfo& Text(std::string_view key, std::string_view value) {
        texts[std::string(key)] = value;
        return *this;
    }

    template <class T>
    static ClassInfo& Of() {
        static ClassInfo& info = Describe<T>();
        return info;
    }

private:
    template <class T>
    static ClassInfo& Describe();
};

namespace Classes {

ClassInfo& Add(ClassInfo& info, const ClassInfo& base);
// The description of any class, registered or not.
ClassInfo& Get(const std::type_info& type);
// None when no class of this name is registered.
const ClassInfo* Find(std::string_view name);
// In the order of their registration.
std::span<const ClassInfo* const> All();

template <class T, class Base>
ClassInfo& Add() {
    static_assert(std::is_base_of_v<Base, T>);
    return Add(ClassInfo::Of<T>(), ClassInfo::Of<Base>());
}

}  // namespace Classes

template <class T, class... Args>
T* Create(Args&&... args) {
    T* object = new T(std::forward<Args>(args)...);
    object->classInfo = &ClassInfo::Of<T>();
    return object;
}

template <class T>
ClassInfo& ClassInfo::Describe() {
    ClassInfo& info = Classes::Get(typeid(T));
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
        info.create = []() -> Object* { return Create<T>(); };
    }
    // A method that a class doesn't override keeps the type of Component's own.
    if constexpr (std::is_base_of_v<Component, T>) {
        info.hooks.start = !std::is_same_v<decltype(&T::Start), void (Component::*)()>;
        info.hooks.update = !std::is_same_v<decltype(&T::Update), void (Component::*)()>;
        info.hooks.updateLate = !std::is_same_v<decltype(&T::UpdateLate), void (Component::*)()>;
        info.hooks.physicsStep = !std::is_same_v<decltype(&T::PhysicsStep), void (Component::*)()>;
    }
    return info;
}
