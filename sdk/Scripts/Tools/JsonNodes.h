#pragma once

#include <cstdint>
#include <cstring>
#include <memory>
#include <string_view>

#include "engine/base/Ref.h"
#include "sdk/Scripts/Tools/JsonArray.h"
#include "sdk/Scripts/Tools/JsonObject.h"
#include "sdk/Scripts/Tools/LooseValue.h"

// The insides of loose values; only their own source files include this.

struct LooseTextNode : LooseNode {
    // Texts may be read in steps of 16 bytes, so the memory goes on that far behind the last character.
    static constexpr std::size_t padding = 16;

    std::uint32_t size;
    char* Characters() { return reinterpret_cast<char*>(this + 1); }
};

struct LooseEnumerationNode : LooseNode {
    std::int64_t value;
    const EnumType* type;
};

struct LooseRecordNode : LooseNode {
    std::shared_ptr<void> record;
    const LooseRecordType* type;
};

struct LooseEngineObjectNode : LooseNode {
    Ref<Object> object;
};

// The first elements lie in the node's own memory, a longer list in a block of its own.
struct JsonArrayNode : LooseNode {
    std::uint32_t count = 0;
    std::uint32_t capacity;
    std::uint32_t ownCapacity;
    // Free places before the first element, where others were removed.
    std::uint32_t front = 0;
    LooseValue* items;

    LooseValue* OwnItems() { return reinterpret_cast<LooseValue*>(this + 1); }
    void Reserve(std::uint32_t wanted);
    void Remove(std::uint32_t index);
    void Clear();

    static JsonArrayNode* Create(std::uint32_t capacity);
    static void Destroy(JsonArrayNode* node);
};

struct JsonObjectNode : LooseNode {
    // Above this many entries keys are found through the index.
    static constexpr std::uint32_t scanned = 12;

    // Of the entries in use; among more than a few there may be some that were removed, whose key is null.
    std::uint32_t count = 0;
    std::uint32_t removed = 0;
    std::uint32_t capacity;
    std::uint32_t ownCapacity;
    JsonObject::Entry* entries;
    // A hash table of entry numbers plus 1, its size a power of two; built when needed.
    std::uint32_t* index = nullptr;
    std::uint32_t indexSize = 0;

    JsonObject::Entry* OwnEntries() { return reinterpret_cast<JsonObject::Entry*>(this + 1); }
    JsonObject::Entry* Find(const LooseValue& key);
    void Append(LooseValue&& key, LooseValue&& value);
    void Remove(JsonObject::Entry* entry);
    void Clear();

    static JsonObjectNode* Create(std::uint32_t capacity);
    // Takes over keys and values that lie side by side in memory; a key that occurs twice keeps its first
    // place and its last value.
    static JsonObjectNode* Adopt(LooseValue* keysAndValues, std::uint32_t count);
    static void Destroy(JsonObjectNode* node);

private:
    void CloseHoles();
    void BuildIndex();
    void DropIndex();
    void EnterIndex(std::uint32_t number);
};

struct LooseParts {
    using Kind = LooseValue::Kind;

    struct Words {
        std::uint64_t first;
        std::uint64_t second;
    };

    static constexpr std::size_t longestShortText = 14;

    static constexpr std::uint64_t KindBits(Kind kind) { return LooseValue::KindBits(kind); }
    static constexpr std::uint64_t ShortTextBits(std::size_t length) {
        return KindBits(Kind::ShortText) | std::uint64_t(length) << 48;
    }

    static std::uint64_t First(const LooseValue& value) { return value.first; }
    static std::uint64_t Second(const LooseValue& value) { return value.second; }
    static void Set(LooseValue& value, std::uint64_t first, std::uint64_t second) {
        value.first = first;
        value.second = second;
    }

    // A key to look for, without a node of its own even when it is long.
    static Words WordsOf(std::string_view shortText);
    static LooseNode* NewText(std::string_view text);

    template <class Node>
    static Node* NodeOf(const LooseValue& value) {
        return static_cast<Node*>(value.node);
    }
    static JsonObjectNode* NodeOf(const JsonObject& object) { return object.node; }
    static JsonArrayNode* NodeOf(const JsonArray& array) { return array.node; }
    // Shares the node.
    static JsonObject ObjectOf(JsonObjectNode* node) {
        if (node) ++node->references;
        JsonObject object(nullptr);
        object.node = node;
        return object;
    }
    static JsonArray ArrayOf(JsonArrayNode* node) {
        if (node) ++node->references;
        JsonArray array(nullptr);
        array.node = node;
        return array;
    }
};
