/*
 * Works on objects and records through the fields they name to a visitor. Collecting gathers
 * pointers to those fields; copying pairs two collected lists by position and leaves each field to
 * its type's copy function. Calling by name makes the same visit with a visitor that ignores
 * fields and waits for a matching method. The entries point into what was visited, so they hold
 * only while it stays in place.
 */
#include "engine/base/Fields.h"

#include <algorithm>
#include <cstring>

#include "engine/base/ClassInfo.h"

namespace {

class Collector : public FieldVisitor {
public:
    explicit Collector(std::vector<FieldEntry>& entries) : entries(entries) {}

private:
    void Visit(std::string_view name, void* field, const FieldType& type) override {
        // The address stays good because FieldTypeOf hands out statics.
        entries.push_back({name, field, &type});
    }

    std::vector<FieldEntry>& entries;
};

class Caller : public FieldVisitor {
public:
    Caller(std::string_view name, const CallArgument& argument) : name(name), argument(argument) {}
    bool called = false;

private:
    void Visit(std::string_view, void*, const FieldType&) override {}
    // The first method of this name wins, so when a class visits its base first, the base's method
    // is the one called.
    bool WantsMethod(std::string_view method) override { return !called && method == name; }
    void CallMethod(const std::function<void(const CallArgument&)>& method) override {
        called = true;
        method(argument);
    }

    std::string_view name;
    const CallArgument& argument;
};

void CopyEntries(const std::vector<FieldEntry>& to, const std::vector<FieldEntry>& from,
                 const LinkMap& links) {
    // Both lists must name the same fields in the same order, as nothing checks the index into the
    // target list.
    for (std::size_t i = 0; i < from.size(); ++i) from[i].type->copy(to[i].field, from[i].field, links);
}

}  // namespace

void LinkMap::Sort() {
    // Find searches by halves and needs this order; std::less orders even pointers to unrelated
    // objects.
    std::sort(pairs.begin(), pairs.end(),
              [](const Entry& a, const Entry& b) { return std::less<>()(a.original, b.original); });
}

Object* LinkMap::Find(Object* original) const {
    auto found = std::lower_bound(
        pairs.begin(), pairs.end(), original,
        [](const Entry& entry, const Object* wanted) { return std::less<>()(entry.original, wanted); });
    return found != pairs.end() && found->original == original ? found->copy : original;
}

// The lowest byte comes first.
std::int64_t ReadWhole(const void* field, const FieldType& type) {
    std::int64_t value = 0;
    std::memcpy(&value, field, std::size_t(type.bytes));
    int unused = 64 - type.bytes * 8;
    // A signed byte 0xFE is read as 254; moved up 56 bits and back down with its sign, it becomes
    // -2.
    return type.isSigned ? std::int64_t(std::uint64_t(value) << unused) >> unused : value;
}

void WriteWhole(void* field, const FieldType& type, std::int64_t value) {
    // Takes the low bytes only, so a value too wide for the field is cut without notice.
    std::memcpy(field, &value, std::size_t(type.bytes));
}

std::vector<FieldEntry> CollectFields(Object& object) {
    std::vector<FieldEntry> entries;
    Collector collector(entries);
    object.Fields(collector);
    return entries;
}

std::vector<FieldEntry> CollectFields(const FieldType& record, void* field) {
    std::vector<FieldEntry> entries;
    Collector collector(entries);
    record.visit(field, collector);
    return entries;
}

void CopyFields(Object& to, const Object& from, const LinkMap& links) {
    // Visiting only names the fields, so a constant original stays as it is.
    std::vector<FieldEntry> source = CollectFields(const_cast<Object&>(from));
    if (!source.empty()) CopyEntries(CollectFields(to), source, links);
}

void CopyFields(const FieldType& record, void* to, const void* from, const LinkMap& links) {
    CopyEntries(CollectFields(record, to), CollectFields(record, const_cast<void*>(from)), links);
}

bool CallMethod(Object& object, std::string_view name, const CallArgument& argument) {
    Caller caller(name, argument);
    object.Fields(caller);
    return caller.called;
}

const ClassInfo& FieldDetail::ClassOfLink(const std::type_info& type) {
    return Classes::Get(type);
}
