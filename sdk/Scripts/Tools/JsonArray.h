#pragma once

#include <string>
#include <string_view>
#include <utility>

#include "sdk/Scripts/Tools/LooseValue.h"

struct JsonArrayNode;

// An ordered list of loose values. Copies share the same list: a change in one shows in all. A
// default-constructed one is a new empty array, JsonArray(nullptr) is the absent one, which reads as empty
// and refuses changes.
class JsonArray {
public:
    JsonArray();
    JsonArray(std::nullptr_t) : node(nullptr) {}
    explicit JsonArray(int capacity);
    // A new array with the elements of any list, in its order.
    template <class List>
    requires requires(const List& list) { LooseValue(*list.begin()); }
    explicit JsonArray(const List& list) : JsonArray() {
        for (const auto& value : list) Add(value);
    }
    JsonArray(const JsonArray& other);
    JsonArray(JsonArray&& other) noexcept : node(std::exchange(other.node, nullptr)) {}
    JsonArray& operator=(JsonArray other) noexcept {
        std::swap(node, other.node);
        return *this;
    }
    ~JsonArray();

    explicit operator bool() const { return node != nullptr; }
    // Whether both are the same list.
    bool operator==(const JsonArray& other) const { return node == other.node; }

    int Count() const;
    // Throws when there is no such element.
    const LooseValue& operator[](int index) const;
    void Add(LooseValue value);
    void Set(int index, LooseValue value);
    void RemoveAt(int index);
    void Clear();

    const LooseValue* begin() const;
    const LooseValue* end() const;

    std::string ToJson() const;
    static std::string ToJson(const JsonArray& array) { return array.ToJson(); }
    // Absent when the first value of the text isn't an array; throws JsonError as JsonText::Deserialize does.
    static JsonArray FromJson(std::string_view text);

private:
    friend struct LooseParts;

    JsonArrayNode* node;
};
