#include "sdk/Scripts/Tutorial/DynamicTarget.h"

#include "engine/base/Fields.h"

void DynamicTarget::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Name", Name);
}

void DynamicTarget::OnEnabled() {
    Existing.emplace_back(this);
    Links[Name.Value()].emplace_back(this);
    OnAnyEnabled(this);
    OnThisEnabled(this);
}

void DynamicTarget::OnDisabled() {
    Ref<DynamicTarget> self = this;
    std::erase(Existing, self);
    OnAnyDisabled(this);
    OnThisDisabled(this);
    std::erase(Links[Name.Value()], self);
}

const DynamicTarget::List* DynamicTarget::Find(const std::string& name) {
    auto link = Links.find(name);
    return link == Links.end() ? nullptr : &link->second;
}
