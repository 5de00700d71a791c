#pragma once

#include <concepts>
#include <cstdint>
#include <cstring>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/base/Enumeration.h"

class JsonObject;
class JsonArray;
class Object;
template <class T>
class Ref;

// What every shared part of a loose value begins with. Counted without locks: main thread only.
struct LooseNode {
    std::uint32_t references = 1;
};

// How a record of a class unknown to the reader is recognised.
struct LooseRecordType {
    const std::type_info& type;
    // Throws the record as a pointer to its class, so that a reader can catch it as one of its bases.
    void (*throwPointer)(void* record);
};

template <class T>
const LooseRecordType& LooseRecordTypeOf() {
    static const LooseRecordType type{typeid(T), [](void* record) { throw static_cast<T*>(record); }};
    return type;
}

// A value whose type is known only when the program runs: what JSON texts, saved tables and authored values
// hold. 16 bytes, cheap to copy; objects, arrays and records are shared by the copies. Extensions::Cast reads
// it.
class LooseValue {
public:
    enum class Kind : std::uint8_t {
        Null,
        Boolean,
        Integer,
        Unsigned,  // only above the largest signed number
        Double,
        Float,
        ShortText,
        LongText,
        Enumeration,
        Object,
        Array,
        Record,
        EngineObject
    };

    LooseValue() = default;
    LooseValue(std::nullptr_t) {}
    template <std::same_as<bool> T>
    LooseValue(T value) : first(value), second(KindBits(Kind::Boolean)) {}
    template <std::integral T>
    requires(!std::same_as<T, bool> && !std::same_as<T, char>) LooseValue(T value)
        : first(std::uint64_t(value)),
          second(KindBits(std::is_unsigned_v<T> && first >> 63 ? Kind::Unsigned : Kind::Integer)) {}
    LooseValue(double value) : second(KindBits(Kind::Double)) { std::memcpy(&first, &value, sizeof value); }
    LooseValue(float value) : second(KindBits(Kind::Float)) { std::memcpy(&first, &value, sizeof value); }
    LooseValue(char value) : LooseValue(std::string_view(&value, 1)) {}
    LooseValue(std::string_view value);
    LooseValue(const std::string& value) : LooseValue(std::string_view(value)) {}
    LooseValue(const char* value) {
        if (value) *this = std::string_view(value);
    }
    template <class T>
    requires std::is_enum_v<T> LooseValue(T value) : LooseValue(std::int64_t(value), EnumTypeOf<T>()) {}
    LooseValue(std::int64_t value, const EnumType& type);
    // Null for an absent object or array.
    LooseValue(const JsonObject& value);
    LooseValue(const JsonArray& value);
    template <class T>
    LooseValue(const std::shared_ptr<T>& value) : LooseValue(value, LooseRecordTypeOf<T>()) {}

    // An engine object, row or other asset; reads as null once it is destroyed.
    template <class T>
    requires std::is_base_of_v<Object, T> LooseValue(T* object) : LooseValue(OfEngineObject(object)) {}
    template <class T>
    LooseValue(const Ref<T>& object) : LooseValue(object.Get()) {}

    LooseValue(const LooseValue& other) : first(other.first), second(other.second) {
        if (IsShared()) ++node->references;
    }
    LooseValue(LooseValue&& other) noexcept : first(other.first), second(std::exchange(other.second, 0)) {}
    LooseValue& operator=(LooseValue other) noexcept {
        std::swap(first, other.first);
        std::swap(second, other.second);
        return *this;
    }
    ~LooseValue() {
        if (IsShared() && --node->references == 0) Release();
    }

    Kind GetKind() const { return Kind(second >> 56); }
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsText() const { return GetKind() == Kind::ShortText || GetKind() == Kind::LongText; }
    // Whether it is a flag, a number, a text or an enumeration's value.
    bool IsConvertible() const { return GetKind() > Kind::Null && GetKind() < Kind::Object; }

    // The value as it is, without any conversion: false, 0, an empty text or none when it is of another kind.
    bool AsBoolean() const { return GetKind() == Kind::Boolean && first; }
    // Also the number of an enumeration's value.
    std::int64_t AsInteger() const;
    double AsNumber() const;
    // Valid as long as this very value.
    std::string_view AsText() const;
    const EnumType* AsEnumeration() const;
    JsonObject AsObject() const;
    JsonArray AsArray() const;
    template <class T>
    std::shared_ptr<T> AsRecord() const {
        const LooseRecordType* type = nullptr;
        std::shared_ptr<void> record = GetRecord(type);
        if (!record) return nullptr;
        if (type->type == typeid(T)) return std::static_pointer_cast<T>(record);
        try {
            type->throwPointer(record.get());
        } catch (T* base) {
            return std::shared_ptr<T>(record, base);
        } catch (...) {
        }
        return nullptr;
    }
    Object* AsEngineObject() const;
    // The class of an object, array or record; empty for everything else.
    std::string GetClassName() const;

private:
    friend struct LooseParts;

    static constexpr std::uint64_t KindBits(Kind kind) { return std::uint64_t(kind) << 56; }

    static LooseValue OfEngineObject(const Object* object);
    LooseValue(std::shared_ptr<void> record, const LooseRecordType& type);
    std::shared_ptr<void> GetRecord(const LooseRecordType*& type) const;
    bool IsShared() const { return GetKind() >= Kind::LongText; }
    void Release();

    // The kind is the last of the 16 bytes. A short text fills the first 14, the next one is its length.
    union {
        std::uint64_t first = 0;
        LooseNode* node;
    };
    std::uint64_t second = 0;
};
