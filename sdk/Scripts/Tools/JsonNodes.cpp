#include "sdk/Scripts/Tools/JsonNodes.h"

#include <algorithm>
#include <new>
#include <random>
#include <stdexcept>
#include <utility>

#include "engine/base/Memory.h"

namespace {

using Kind = LooseValue::Kind;

std::uint64_t Load64(const char* text) {
    std::uint64_t value;
    std::memcpy(&value, text, sizeof value);
    return value;
}

std::uint64_t Load32(const char* text) {
    std::uint32_t value;
    std::memcpy(&value, text, sizeof value);
    return value;
}

std::uint64_t Mix(std::uint64_t a, std::uint64_t b) {
    unsigned __int128 product =
        static_cast<unsigned __int128>(a ^ 0x9E3779B97F4A7C15ull) * (b ^ 0xD6E8FEB86659FD93ull);
    return std::uint64_t(product) ^ std::uint64_t(product >> 64);
}

// Another one in each run, so that nobody can write a profile whose keys all collide.
const std::uint64_t salt = std::uint64_t(std::random_device()()) << 32 | std::random_device()();

std::uint64_t HashOf(const LooseValue& key) {
    if (key.GetKind() == Kind::ShortText) {
        return Mix(LooseParts::First(key) ^ salt, LooseParts::Second(key) ^ (salt << 7 | salt >> 57));
    }
    std::string_view text = key.AsText();
    std::uint64_t hash = text.size() ^ salt;
    while (text.size() >= 8) {
        hash = Mix(hash, Load64(text.data()));
        text.remove_prefix(8);
    }
    std::uint64_t rest = 0;
    std::memcpy(&rest, text.data(), text.size());
    return Mix(hash, rest);
}

bool AreEqual(const LooseValue& a, const LooseValue& b) {
    if (LooseParts::Second(a) != LooseParts::Second(b)) return false;
    if (LooseParts::First(a) == LooseParts::First(b)) return true;
    return a.GetKind() == Kind::LongText && a.AsText() == b.AsText();
}

template <class Element>
Element* MoveElements(Element* to, const Element* from, std::size_t count) {
    // Loose values hold no pointer into themselves, so they may be moved as bytes.
    std::memmove(static_cast<void*>(to), static_cast<const void*>(from), count * sizeof(Element));
    return to;
}

template <class Element, class Node>
void Grow(Node& node, Element*& elements, Element* own, std::uint32_t wanted) {
    if (wanted <= node.capacity) return;
    std::uint32_t capacity = std::max(wanted, node.capacity * 2);
    auto* larger = static_cast<Element*>(PoolAllocate(capacity * sizeof(Element)));
    MoveElements(larger, elements, node.count);
    if (elements != own) PoolFree(elements, node.capacity * sizeof(Element));
    elements = larger;
    node.capacity = capacity;
}

}  // namespace

LooseParts::Words LooseParts::WordsOf(std::string_view text) {
    const char* at = text.data();
    std::size_t size = text.size();
    Words words{0, ShortTextBits(size)};
    if (size >= 8) {
        words.first = Load64(at);
        if (size > 8) words.second |= Load64(at + size - 8) >> (8 * (16 - size));
    } else if (size >= 4) {
        words.first = Load32(at) | Load32(at + size - 4) << (8 * (size - 4));
    } else if (size > 0) {
        auto byte = [&](std::size_t i) { return std::uint64_t(std::uint8_t(at[i])) << (8 * i); };
        words.first = byte(0) | byte(size / 2) | byte(size - 1);
    }
    return words;
}

LooseNode* LooseParts::NewText(std::string_view text) {
    if (text.size() > 0xFFFFFFFFu) throw std::length_error("A text longer than 4 GB");
    auto* node =
        new (PoolAllocate(sizeof(LooseTextNode) + text.size() + LooseTextNode::padding)) LooseTextNode;
    node->size = std::uint32_t(text.size());
    std::memcpy(node->Characters(), text.data(), text.size());
    return node;
}

JsonArrayNode* JsonArrayNode::Create(std::uint32_t capacity) {
    auto* node = new (PoolAllocate(sizeof(JsonArrayNode) + capacity * sizeof(LooseValue))) JsonArrayNode;
    node->capacity = node->ownCapacity = capacity;
    node->items = node->OwnItems();
    return node;
}

void JsonArrayNode::Reserve(std::uint32_t wanted) {
    if (front + wanted <= capacity) return;
    // The free places in front serve again, but only when they are worth the move.
    if (front <= capacity / 2) wanted = std::max(wanted, capacity + 1);
    items = MoveElements(items - front, items, count);
    front = 0;
    Grow(*this, items, OwnItems(), wanted);
}

// The shorter side closes up, so that a list can be emptied from either end.
void JsonArrayNode::Remove(std::uint32_t index) {
    LooseValue leaving = std::move(items[index]);
    if (index < count / 2) {
        MoveElements(items + 1, items, index);
        ++items;
        ++front;
    } else {
        MoveElements(items + index, items + index + 1, count - index - 1);
    }
    --count;
}

void JsonArrayNode::Clear() {
    std::destroy_n(items, count);
    count = 0;
    items -= std::exchange(front, 0);
}

void JsonArrayNode::Destroy(JsonArrayNode* node) {
    node->Clear();
    if (node->items != node->OwnItems()) PoolFree(node->items, node->capacity * sizeof(LooseValue));
    PoolFree(node, sizeof(JsonArrayNode) + node->ownCapacity * sizeof(LooseValue));
}

JsonObjectNode* JsonObjectNode::Create(std::uint32_t capacity) {
    std::size_t size = sizeof(JsonObjectNode) + capacity * sizeof(JsonObject::Entry);
    auto* node = new (PoolAllocate(size)) JsonObjectNode;
    node->capacity = node->ownCapacity = capacity;
    node->entries = node->OwnEntries();
    return node;
}

static_assert(sizeof(JsonObject::Entry) == 2 * sizeof(LooseValue),
              "an entry is a key and a value side by side");

JsonObjectNode* JsonObjectNode::Adopt(LooseValue* keysAndValues, std::uint32_t count) {
    JsonObjectNode* node = Create(count);
    auto* given = reinterpret_cast<JsonObject::Entry*>(keysAndValues);
    if (count > scanned) {
        for (std::uint32_t i = 0; i < count; ++i) {
            if (JsonObject::Entry* entry = node->Find(given[i].key)) {
                entry->value = std::move(given[i].value);
                given[i].key = {};
            } else {
                node->Append(std::move(given[i].key), std::move(given[i].value));
            }
        }
        return node;
    }
    // One bit for each hash seen: only when it is set can the key be there already.
    std::uint64_t seen = 0;
    for (std::uint32_t i = 0; i < count; ++i) {
        std::uint64_t bit = std::uint64_t(1) << (HashOf(given[i].key) >> 58);
        JsonObject::Entry* entry = seen & bit ? node->Find(given[i].key) : nullptr;
        seen |= bit;
        if (entry) {
            entry->value = std::move(given[i].value);
            given[i].key = {};
        } else {
            MoveElements(node->entries + node->count++, given + i, 1);
        }
    }
    return node;
}

void JsonObjectNode::Destroy(JsonObjectNode* node) {
    node->Clear();
    if (node->entries != node->OwnEntries()) {
        PoolFree(node->entries, node->capacity * sizeof(JsonObject::Entry));
    }
    PoolFree(node, sizeof(JsonObjectNode) + node->ownCapacity * sizeof(JsonObject::Entry));
}

JsonObject::Entry* JsonObjectNode::Find(const LooseValue& key) {
    if (count <= scanned) {
        for (std::uint32_t i = 0; i < count; ++i) {
            if (AreEqual(entries[i].key, key)) return entries + i;
        }
        return nullptr;
    }
    if (!index) BuildIndex();
    std::uint32_t mask = indexSize - 1;
    for (std::uint32_t slot = std::uint32_t(HashOf(key)) & mask; index[slot] != 0; slot = (slot + 1) & mask) {
        JsonObject::Entry* entry = entries + index[slot] - 1;
        if (AreEqual(entry->key, key)) return entry;
    }
    return nullptr;
}

void JsonObjectNode::Append(LooseValue&& key, LooseValue&& value) {
    Grow(*this, entries, OwnEntries(), count + 1);
    new (entries + count) JsonObject::Entry{std::move(key), std::move(value)};
    ++count;
    if (!index) return;
    if (count * 2 > indexSize) {
        DropIndex();
    } else {
        EnterIndex(count - 1);
    }
}

// In a large object the place stays empty for a while: closing it would cost a move of all that follow, and
// the index.
void JsonObjectNode::Remove(JsonObject::Entry* entry) {
    JsonObject::Entry leaving = std::move(*entry);
    ++removed;
    if (count <= scanned || removed > count / 2) CloseHoles();
}

void JsonObjectNode::CloseHoles() {
    auto isRemoved = [](const JsonObject::Entry& entry) { return entry.key.IsNull(); };
    // What is left behind the last one is null and needs no end.
    count = std::uint32_t(std::remove_if(entries, entries + count, isRemoved) - entries);
    removed = 0;
    DropIndex();
}

void JsonObjectNode::Clear() {
    std::destroy_n(entries, count);
    count = removed = 0;
    DropIndex();
}

void JsonObjectNode::BuildIndex() {
    indexSize = 64;
    while (indexSize < capacity * 2) indexSize *= 2;
    index = static_cast<std::uint32_t*>(PoolAllocate(indexSize * sizeof *index));
    std::memset(index, 0, indexSize * sizeof *index);
    for (std::uint32_t i = 0; i < count; ++i) {
        if (!entries[i].key.IsNull()) EnterIndex(i);
    }
}

void JsonObjectNode::DropIndex() {
    if (!index) return;
    PoolFree(index, indexSize * sizeof *index);
    index = nullptr;
}

void JsonObjectNode::EnterIndex(std::uint32_t number) {
    std::uint32_t mask = indexSize - 1;
    std::uint32_t slot = std::uint32_t(HashOf(entries[number].key)) & mask;
    while (index[slot] != 0) slot = (slot + 1) & mask;
    index[slot] = number + 1;
}
