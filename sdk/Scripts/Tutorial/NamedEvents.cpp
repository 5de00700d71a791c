#include "sdk/Scripts/Tutorial/NamedEvents.h"

std::map<NamedEvents::Key, NamedEvents::Binder>& NamedEvents::Binders() {
    static std::map<Key, Binder> binders;
    return binders;
}

const NamedEvents::Binder* NamedEvents::Find(const ClassInfo& type, const std::string& name, bool isOfClass) {
    for (const ClassInfo* info = &type; info; info = info->base) {
        auto found = Binders().find({info, name, isOfClass});
        if (found != Binders().end()) return &found->second;
    }
    return nullptr;
}
