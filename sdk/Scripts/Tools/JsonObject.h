#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "sdk/Scripts/Tools/LooseValue.h"

struct JsonObjectNode;

// A map from texts to loose values that keeps the order of insertion. Copies share the same map: a change in
// one shows in all. A default-constructed one is a new empty object, JsonObject(nullptr) is the absent one,
// which reads as empty and refuses changes. Keys and references that it gives out are valid until it changes.
class JsonObject {
public:
    struct Entry {
        LooseValue key;
        LooseValue value;
    };

    class Iterator {
    public:
        Iterator(const Entry* entry, const Entry* end) : entry(entry), end(end) { SkipRemoved(); }
        std::pair<std::string_view, const LooseValue&> operator*() const {
            return {entry->key.AsText(), entry->value};
        }
        Iterator& operator++() {
            ++entry;
            SkipRemoved();
            return *this;
        }
        bool operator==(const Iterator&) const = default;

    private:
        void SkipRemoved() {
            while (entry != end && entry->key.IsNull()) ++entry;
        }

        const Entry* entry;
        const Entry* end;
    };

    JsonObject();
    JsonObject(std::nullptr_t) : node(nullptr) {}
    JsonObject(std::initializer_list<std::pair<std::string_view, LooseValue>> entries);
    // A new object with the entries of any map from texts, in its order.
    template <class Map>
    requires requires(const Map& map) { std::string_view(map.begin()->first); }
    explicit JsonObject(const Map& map) : JsonObject() {
        for (const auto& [key, value] : map) Set(key, value);
    }
    JsonObject(const JsonObject& other);
    JsonObject(JsonObject&& other) noexcept : node(std::exchange(other.node, nullptr)) {}
    JsonObject& operator=(JsonObject other) noexcept {
        std::swap(node, other.node);
        return *this;
    }
    ~JsonObject();

    explicit operator bool() const { return node != nullptr; }
    // Whether both are the same map.
    bool operator==(const JsonObject& other) const { return node == other.node; }

    int Count() const;
    bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
    // Null when the key is missing.
    const LooseValue* Find(std::string_view key) const;
    // The fallback when the key is missing or its value is null.
    LooseValue Item(std::string_view key, const LooseValue& fallback = {}) const;

    void Set(std::string_view key, LooseValue value);
    // Throws when the key is present.
    void Add(std::string_view key, LooseValue value);
    bool Remove(std::string_view key);
    void Clear();

    Iterator begin() const;
    Iterator end() const;

    std::string ToJson() const;
    static std::string ToJson(const JsonObject& object) { return object.ToJson(); }
    // Absent when the first value of the text isn't an object; throws JsonError as JsonText::Deserialize
    // does.
    static JsonObject FromJson(std::string_view text);
    // For logs: indented, over several lines.
    std::string ToString() const;

private:
    friend struct LooseParts;

    JsonObjectNode* node;
};
