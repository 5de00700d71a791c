#include "sdk/Scripts/Tools/JsonArray.h"

#include <algorithm>
#include <stdexcept>

#include "sdk/Scripts/Tools/JsonNodes.h"
#include "sdk/Scripts/Tools/JsonText.h"

namespace {

JsonArrayNode& Present(JsonArrayNode* node) {
    if (!node) throw std::logic_error("An absent JSON array can't be changed");
    return *node;
}

LooseValue& ElementOf(JsonArrayNode* node, int index) {
    if (!node || index < 0 || std::uint32_t(index) >= node->count) {
        throw std::out_of_range("No such element in the JSON array: " + std::to_string(index));
    }
    return node->items[index];
}

}  // namespace

JsonArray::JsonArray() : JsonArray(4) {}
JsonArray::JsonArray(int capacity) : node(JsonArrayNode::Create(std::uint32_t(std::max(capacity, 0)))) {}

JsonArray::JsonArray(const JsonArray& other) : node(other.node) {
    if (node) ++node->references;
}

JsonArray::~JsonArray() {
    if (node && --node->references == 0) JsonArrayNode::Destroy(node);
}

int JsonArray::Count() const {
    return node ? int(node->count) : 0;
}
const LooseValue& JsonArray::operator[](int index) const {
    return ElementOf(node, index);
}

void JsonArray::Add(LooseValue value) {
    Present(node).Reserve(node->count + 1);
    new (node->items + node->count++) LooseValue(std::move(value));
}

void JsonArray::Set(int index, LooseValue value) {
    ElementOf(node, index) = std::move(value);
}

void JsonArray::RemoveAt(int index) {
    ElementOf(node, index);
    node->Remove(std::uint32_t(index));
}

void JsonArray::Clear() {
    Present(node).Clear();
}

const LooseValue* JsonArray::begin() const {
    return node ? node->items : nullptr;
}
const LooseValue* JsonArray::end() const {
    return node ? node->items + node->count : nullptr;
}

std::string JsonArray::ToJson() const {
    return JsonText::Serialize(*this);
}
JsonArray JsonArray::FromJson(std::string_view text) {
    return JsonText::Deserialize(text).AsArray();
}
