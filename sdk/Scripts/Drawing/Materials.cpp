#include "sdk/Scripts/Drawing/Materials.h"

#include "engine/base/Fields.h"
#include "engine/base/Static.h"
#include "engine/view/Material.h"

namespace {
::Instance<Materials> instance;
}

void Materials::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("list", list);
}

void Materials::OnWake() {
    instance.TakeLatest(this);
}

Material* Materials::Get(MaterialType type) {
    if (!instance || std::size_t(type) >= instance->list.size()) return nullptr;
    return instance->list[std::size_t(type)];
}
