/*
 * Builds, reads and frees those loose values whose content lies in a node outside their 16 bytes.
 * A constructor either makes a node, which starts with one reference, or adds a reference to one
 * that an object or array already has. Copies share the node, and the last of them to go calls
 * Release, which tells from the kind how to free it. The readers check the kind first and answer
 * with an empty result when it is another.
 */
#include "sdk/Scripts/Tools/LooseValue.h"

#include <bit>

#include "engine/base/ClassInfo.h"
#include "engine/base/Memory.h"
#include "sdk/Scripts/Tools/JsonNodes.h"

// In the other byte order the top byte of `second` would be byte 8 of the value, in the middle of
// a short text.
static_assert(std::endian::native == std::endian::little, "The kind must be the last byte of a loose value");

LooseValue::LooseValue(std::string_view value) {
    // Short texts stay within the two words and need no node to count or free.
    if (value.size() <= LooseParts::longestShortText) {
        LooseParts::Words words = LooseParts::WordsOf(value);
        first = words.first;
        second = words.second;
    } else {
        node = LooseParts::NewText(value);
        second = KindBits(Kind::LongText);
    }
}

LooseValue::LooseValue(std::int64_t value, const EnumType& type) : second(KindBits(Kind::Enumeration)) {
    // The empty braces leave the count at 1, this value's own reference. Of the type only the
    // address is kept, so it must outlive all copies.
    node = new (PoolAllocate(sizeof(LooseEnumerationNode))) LooseEnumerationNode{{}, value, &type};
}

LooseValue::LooseValue(const JsonObject& value) {
    // An absent object leaves both words at zero, which is the null value.
    if (!value) return;
    node = LooseParts::NodeOf(value);
    // The node is shared and not copied, so a change made through the object shows in this value
    // too.
    ++node->references;
    second = KindBits(Kind::Object);
}

LooseValue::LooseValue(const JsonArray& value) {
    if (!value) return;
    node = LooseParts::NodeOf(value);
    ++node->references;
    second = KindBits(Kind::Array);
}

LooseValue::LooseValue(std::shared_ptr<void> record, const LooseRecordType& type) {
    if (!record) return;
    // Made with plain new, because Release uses delete to run the destructor that gives up the
    // share in the record.
    node = new LooseRecordNode{{}, std::move(record), &type};
    second = KindBits(Kind::Record);
}

LooseValue LooseValue::OfEngineObject(const Object* object) {
    LooseValue value;
    if (!object) return value;
    // Rows are handed about as pointers to const; the reader's type decides again.
    value.node = new (PoolAllocate(sizeof(LooseEngineObjectNode)))
        LooseEngineObjectNode{{}, const_cast<Object*>(object)};
    value.second = KindBits(Kind::EngineObject);
    return value;
}

// Runs once the count has reached zero. The kind must still match the node, since it selects the
// cast and the size given back.
void LooseValue::Release() {
    switch (GetKind()) {
        case Kind::LongText: {
            auto* text = static_cast<LooseTextNode*>(node);
            // The size has to be that of the whole block: the head, the characters and the padding
            // behind them.
            PoolFree(text, sizeof(LooseTextNode) + text->size + LooseTextNode::padding);
            break;
        }
        case Kind::Enumeration:
            PoolFree(node, sizeof(LooseEnumerationNode));
            break;
        case Kind::Object:
            JsonObjectNode::Destroy(static_cast<JsonObjectNode*>(node));
            break;
        case Kind::Array:
            JsonArrayNode::Destroy(static_cast<JsonArrayNode*>(node));
            break;
        case Kind::Record:
            delete static_cast<LooseRecordNode*>(node);
            break;
        case Kind::EngineObject:
            PoolFree(node, sizeof(LooseEngineObjectNode));
            break;
        default:
            break;
    }
}

std::int64_t LooseValue::AsInteger() const {
    if (GetKind() == Kind::Enumeration) return static_cast<LooseEnumerationNode*>(node)->value;
    // Values above the largest signed number come out negative, the largest unsigned one as -1, so
    // a caller must look at the kind and cast back.
    return GetKind() == Kind::Integer || GetKind() == Kind::Unsigned ? std::int64_t(first) : 0;
}

double LooseValue::AsNumber() const {
    if (GetKind() == Kind::Double) return std::bit_cast<double>(first);
    // The float fills the lower four bytes of `first`.
    if (GetKind() == Kind::Float) return std::bit_cast<float>(std::uint32_t(first));
    return 0;
}

std::string_view LooseValue::AsText() const {
    if (GetKind() == Kind::ShortText) {
        // The view points into this value itself, so it doesn't survive a temporary. Byte 14 is
        // bits 48 to 55 of `second`; for "hello" it holds 5.
        return {reinterpret_cast<const char*>(this), std::size_t(second >> 48 & 0xFF)};
    }
    if (GetKind() != Kind::LongText) return {};
    auto* text = static_cast<LooseTextNode*>(node);
    return {text->Characters(), text->size};
}

const EnumType* LooseValue::AsEnumeration() const {
    return GetKind() == Kind::Enumeration ? static_cast<LooseEnumerationNode*>(node)->type : nullptr;
}

JsonObject LooseValue::AsObject() const {
    return LooseParts::ObjectOf(GetKind() == Kind::Object ? static_cast<JsonObjectNode*>(node) : nullptr);
}

JsonArray LooseValue::AsArray() const {
    return LooseParts::ArrayOf(GetKind() == Kind::Array ? static_cast<JsonArrayNode*>(node) : nullptr);
}

Object* LooseValue::AsEngineObject() const {
    return GetKind() == Kind::EngineObject ? static_cast<LooseEngineObjectNode*>(node)->object.Get()
                                           : nullptr;
}

std::shared_ptr<void> LooseValue::GetRecord(const LooseRecordType*& type) const {
    // `type` stays untouched here, so a caller must check the returned pointer before using it.
    if (GetKind() != Kind::Record) return nullptr;
    auto* holder = static_cast<LooseRecordNode*>(node);
    type = holder->type;
    return holder->record;
}

std::string LooseValue::GetClassName() const {
    switch (GetKind()) {
        case Kind::Object:
            return "JsonObject";
        case Kind::Array:
            return "JsonArray";
        case Kind::Record:
            return Classes::Get(static_cast<LooseRecordNode*>(node)->type->type).name;
        case Kind::EngineObject:
            // A destroyed object can't be asked for its class any more and goes by the general
            // name.
            if (Object* object = AsEngineObject()) return object->GetClass().name;
            return "Object";
        default:
            return "";
    }
}
