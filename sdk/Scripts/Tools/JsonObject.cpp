#include "sdk/Scripts/Tools/JsonObject.h"

#include <stdexcept>

#include "sdk/Scripts/Tools/JsonFormatter.h"
#include "sdk/Scripts/Tools/JsonNodes.h"
#include "sdk/Scripts/Tools/JsonText.h"

namespace {

constexpr std::uint32_t firstCapacity = 8;

JsonObjectNode& Present(JsonObjectNode* node) {
    if (!node) throw std::logic_error("An absent JSON object can't be changed");
    return *node;
}

}  // namespace

JsonObject::JsonObject() : node(JsonObjectNode::Create(firstCapacity)) {}

JsonObject::JsonObject(std::initializer_list<std::pair<std::string_view, LooseValue>> entries)
    : JsonObject() {
    for (const auto& [key, value] : entries) Set(key, value);
}

JsonObject::JsonObject(const JsonObject& other) : node(other.node) {
    if (node) ++node->references;
}

JsonObject::~JsonObject() {
    if (node && --node->references == 0) JsonObjectNode::Destroy(node);
}

int JsonObject::Count() const {
    return node ? int(node->count - node->removed) : 0;
}

const LooseValue* JsonObject::Find(std::string_view key) const {
    if (!node) return nullptr;
    const Entry* entry = node->Find(key);
    return entry ? &entry->value : nullptr;
}

LooseValue JsonObject::Item(std::string_view key, const LooseValue& fallback) const {
    const LooseValue* value = Find(key);
    return value && !value->IsNull() ? *value : fallback;
}

void JsonObject::Set(std::string_view key, LooseValue value) {
    LooseValue name = key;
    if (Entry* entry = Present(node).Find(name)) {
        entry->value = std::move(value);
    } else {
        node->Append(std::move(name), std::move(value));
    }
}

void JsonObject::Add(std::string_view key, LooseValue value) {
    LooseValue name = key;
    if (Present(node).Find(name))
        throw std::invalid_argument("The key is present already: " + std::string(key));
    node->Append(std::move(name), std::move(value));
}

bool JsonObject::Remove(std::string_view key) {
    Entry* entry = Present(node).Find(key);
    if (entry) node->Remove(entry);
    return entry != nullptr;
}

void JsonObject::Clear() {
    Present(node).Clear();
}

JsonObject::Iterator JsonObject::begin() const {
    return node ? Iterator(node->entries, node->entries + node->count) : end();
}
JsonObject::Iterator JsonObject::end() const {
    const Entry* end = node ? node->entries + node->count : nullptr;
    return Iterator(end, end);
}

std::string JsonObject::ToJson() const {
    return JsonText::Serialize(*this);
}
JsonObject JsonObject::FromJson(std::string_view text) {
    return JsonText::Deserialize(text).AsObject();
}
std::string JsonObject::ToString() const {
    return JsonFormatter::prettyPrint(ToJson()).value_or("");
}
