#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Enumeration.h"
#include "engine/base/Quaternion.h"
#include "engine/base/Rect.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"

class ClassInfo;
class FieldVisitor;
class LinkMap;

enum class FieldKind { Boolean, Integer, Real, Text, Enumeration, Vector, Link, List, Record };

// How to handle a field without knowing its C++ type. Only the members that its kind needs are set.
struct FieldType {
    FieldKind kind;
    int bytes = 0;                              // Integer, Real, Enumeration
    int floats = 0;                             // Vector: how many floats it is made of
    bool isSigned = true;                       // Integer, Enumeration
    const EnumType* enumeration = nullptr;      // Enumeration
    const ClassInfo& (*linkClass)() = nullptr;  // Link: what it must point to
    const FieldType* element = nullptr;         // List

    void (*copy)(void* to, const void* from, const LinkMap& links) = nullptr;
    Object* (*getLink)(const void* field) = nullptr;
    // False when the object isn't of the wanted class.
    bool (*setLink)(void* field, Object* object) = nullptr;
    std::size_t (*count)(const void* field) = nullptr;
    void (*resize)(void* field, std::size_t count) = nullptr;
    void* (*at)(void* field, std::size_t index) = nullptr;
    void (*visit)(void* field, FieldVisitor& fields) = nullptr;  // Record
    std::string (*findFault)(const void* field) = nullptr;       // Record, if it has a FindFault
    void (*restore)(void* field) = nullptr;                      // Record, if it has an AfterRestore
};

template <class T>
const FieldType& FieldTypeOf();

// What a call by name may carry.
struct CallArgument {
    std::string text;
    double number = 0;
    Ref<Object> object;
};

// Receives the fields of an object or record in order, by name:
//
//     void Spinner::Fields(FieldVisitor& fields) {
//         Component::Fields(fields);
//         fields("speed", speed)("wheel", wheel);
//         fields.Method("Stop", this, &Spinner::Stop);
//     }
//
// Records are plain structs with a method `void Fields(FieldVisitor&)`. With a method `FindFault` they say
// what is wrong with authored fields, empty for nothing; with `AfterRestore` they make of their fields what
// else they need. A field may be a number, text, enumeration, vector of fields, record, shared_ptr to a
// record, Ref to an object, or pointer to const of a data asset.
class FieldVisitor {
public:
    virtual ~FieldVisitor() = default;

    template <class T>
    FieldVisitor& operator()(std::string_view name, T& field) {
        Visit(name, &field, FieldTypeOf<T>());
        return *this;
    }

    template <class T, class Base, class... Args>
    FieldVisitor& Method(std::string_view name, T* object, void (Base::*method)(Args...)) {
        if (WantsMethod(name)) {
            CallMethod([object, method](const CallArgument& argument) {
                (object->*method)(Convert<std::remove_cvref_t<Args>>(argument)...);
            });
        }
        return *this;
    }

protected:
    virtual void Visit(std::string_view name, void* field, const FieldType& type) = 0;
    virtual bool WantsMethod(std::string_view) { return false; }
    virtual void CallMethod(const std::function<void(const CallArgument&)>&) {}

private:
    template <class T>
    static T Convert(const CallArgument& argument) {
        if constexpr (std::is_same_v<T, std::string>) {
            return argument.text;
        } else if constexpr (std::is_arithmetic_v<T>) {
            return T(argument.number);
        } else {
            return dynamic_cast<T>(argument.object.Get());
        }
    }
};

// Where the links of copied objects lead: an original inside the copied tree to its copy, all else to itself.
class LinkMap {
public:
    void Add(const Object* original, Object* copy) { pairs.push_back({original, copy}); }
    // Call once after the last Add.
    void Sort();
    Object* Find(Object* original) const;

private:
    struct Entry {
        const Object* original;
        Object* copy;
    };
    std::vector<Entry> pairs;
};

struct FieldEntry {
    std::string_view name;
    void* field;
    const FieldType* type;
};

// The value of an Integer or Enumeration of any width.
std::int64_t ReadWhole(const void* field, const FieldType& type);
void WriteWhole(void* field, const FieldType& type, std::int64_t value);

// All fields of an object or record, in order.
std::vector<FieldEntry> CollectFields(Object& object);
std::vector<FieldEntry> CollectFields(const FieldType& record, void* field);
// Copies the authored fields; both must be of one class.
void CopyFields(Object& to, const Object& from, const LinkMap& links);
void CopyFields(const FieldType& record, void* to, const void* from, const LinkMap& links);
// Calls the method of this name if the object has it.
bool CallMethod(Object& object, std::string_view name, const CallArgument& argument = {});

// ---- How a C++ type becomes a FieldType ----

namespace FieldDetail {

template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};
template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {};
template <class T>
struct IsShared : std::false_type {};
template <class T>
struct IsShared<std::shared_ptr<T>> : std::true_type {};

// Vectors are plain rows of floats.
template <class T>
inline constexpr int floatCount = 0;
template <>
inline constexpr int floatCount<Vector2> = 2;
template <>
inline constexpr int floatCount<Vector3> = 3;
template <>
inline constexpr int floatCount<Quaternion> = 4;
template <>
inline constexpr int floatCount<Color> = 4;
template <>
inline constexpr int floatCount<Rect> = 4;
template <>
inline constexpr int floatCount<Edges> = 4;

const ClassInfo& ClassOfLink(const std::type_info& type);

template <class T>
void CopyPlain(void* to, const void* from, const LinkMap&) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
FieldType MakeRecord() {
    FieldType type{FieldKind::Record};
    type.visit = [](void* field, FieldVisitor& fields) { static_cast<T*>(field)->Fields(fields); };
    if constexpr (requires(const T& record) { record.FindFault(); }) {
        type.findFault = [](const void* field) { return static_cast<const T*>(field)->FindFault(); };
    }
    if constexpr (requires(T & record) { record.AfterRestore(); }) {
        type.restore = [](void* field) { static_cast<T*>(field)->AfterRestore(); };
    }
    type.copy = [](void* to, const void* from, const LinkMap& links) {
        CopyFields(FieldTypeOf<T>(), to, from, links);
        if (FieldTypeOf<T>().restore) FieldTypeOf<T>().restore(to);
    };
    return type;
}

template <class Pointer>
FieldType MakeLink() {
    using Target = std::remove_const_t<std::remove_pointer_t<decltype(&*std::declval<Pointer&>())>>;
    FieldType type{FieldKind::Link};
    type.linkClass = []() -> const ClassInfo& { return ClassOfLink(typeid(Target)); };
    type.getLink = [](const void* field) -> Object* {
        const Target* target = *static_cast<const Pointer*>(field);
        if constexpr (std::is_base_of_v<Object, Target>) {
            return const_cast<Target*>(target);
        } else {
            return dynamic_cast<Object*>(const_cast<Target*>(target));
        }
    };
    type.setLink = [](void* field, Object* object) {
        Target* target = dynamic_cast<Target*>(object);
        *static_cast<Pointer*>(field) = target;
        return target || !object;
    };
    type.copy = [](void* to, const void* from, const LinkMap& links) {
        const FieldType& self = FieldTypeOf<Pointer>();
        self.setLink(to, links.Find(self.getLink(from)));
    };
    return type;
}

template <class T>
FieldType MakeList() {
    using Element = typename T::value_type;
    FieldType type{FieldKind::List};
    type.element = &FieldTypeOf<Element>();
    type.count = [](const void* field) { return static_cast<const T*>(field)->size(); };
    type.resize = [](void* field, std::size_t count) { static_cast<T*>(field)->resize(count); };
    type.at = [](void* field, std::size_t index) -> void* { return &(*static_cast<T*>(field))[index]; };
    type.copy = [](void* to, const void* from, const LinkMap& links) {
        const T& source = *static_cast<const T*>(from);
        T& target = *static_cast<T*>(to);
        target.resize(source.size());
        for (std::size_t i = 0; i < source.size(); ++i) {
            FieldTypeOf<Element>().copy(&target[i], &source[i], links);
        }
    };
    return type;
}

template <class T>
FieldType MakeShared() {
    using Record = typename T::element_type;
    FieldType type{FieldKind::Record};
    type.visit = [](void* field, FieldVisitor& fields) {
        T& record = *static_cast<T*>(field);
        if (!record) record = std::make_shared<Record>();
        record->Fields(fields);
    };
    // Both come after a visit, so there is a record.
    if constexpr (requires(const Record& record) { record.FindFault(); }) {
        type.findFault = [](const void* field) { return (*static_cast<const T*>(field))->FindFault(); };
    }
    if constexpr (requires(Record & record) { record.AfterRestore(); }) {
        type.restore = [](void* field) { (*static_cast<T*>(field))->AfterRestore(); };
    }
    type.copy = [](void* to, const void* from, const LinkMap& links) {
        const T& source = *static_cast<const T*>(from);
        T& target = *static_cast<T*>(to);
        target = source ? std::make_shared<Record>() : nullptr;
        if (source) FieldTypeOf<Record>().copy(target.get(), source.get(), links);
    };
    return type;
}

template <class T>
FieldType Make() {
    if constexpr (std::is_same_v<T, bool>) {
        return {.kind = FieldKind::Boolean, .copy = CopyPlain<T>};
    } else if constexpr (std::is_integral_v<T>) {
        return {.kind = FieldKind::Integer,
                .bytes = int(sizeof(T)),
                .isSigned = std::is_signed_v<T>,
                .copy = CopyPlain<T>};
    } else if constexpr (std::is_floating_point_v<T>) {
        return {.kind = FieldKind::Real, .bytes = int(sizeof(T)), .copy = CopyPlain<T>};
    } else if constexpr (floatCount<T> > 0) {
        return {.kind = FieldKind::Vector, .floats = floatCount<T>, .copy = CopyPlain<T>};
    } else if constexpr (std::is_same_v<T, std::string>) {
        return {.kind = FieldKind::Text, .copy = CopyPlain<T>};
    } else if constexpr (std::is_enum_v<T>) {
        const EnumType& enumeration = EnumTypeOf<T>();
        return {.kind = FieldKind::Enumeration,
                .bytes = enumeration.bytes,
                .isSigned = enumeration.isSigned,
                .enumeration = &enumeration,
                .copy = CopyPlain<T>};
    } else if constexpr (IsRef<T>::value || std::is_pointer_v<T>) {
        return MakeLink<T>();
    } else if constexpr (IsVector<T>::value) {
        static_assert(!std::is_same_v<T, std::vector<bool>>, "use std::vector<char> or an enumeration");
        return MakeList<T>();
    } else if constexpr (IsShared<T>::value) {
        return MakeShared<T>();
    } else {
        return MakeRecord<T>();
    }
}

}  // namespace FieldDetail

template <class T>
const FieldType& FieldTypeOf() {
    static const FieldType type = FieldDetail::Make<T>();
    return type;
}
