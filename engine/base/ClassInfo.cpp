#include "engine/base/ClassInfo.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/base/Log.h"

namespace {

struct Registry {
    std::unordered_map<std::type_index, std::unique_ptr<ClassInfo>> byType;
    std::map<std::string, const ClassInfo*, std::less<>> byName;
    std::vector<const ClassInfo*> all;
};

Registry& GetRegistry() {
    static auto* registry = new Registry;
    return *registry;
}

}  // namespace

const std::string& ClassInfo::Text(std::string_view key) const {
    static const std::string none;
    for (const ClassInfo* info = this; info; info = info->base) {
        if (auto found = info->texts.find(key); found != info->texts.end()) return found->second;
    }
    return none;
}

ClassInfo& Classes::Get(const std::type_info& type) {
    std::unique_ptr<ClassInfo>& info = GetRegistry().byType[type];
    if (!info) {
        info = std::make_unique<ClassInfo>();
        std::unique_ptr<char, void (*)(void*)> readable(
            abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
        info->name = readable ? readable.get() : type.name();
    }
    return *info;
}

ClassInfo& Classes::Add(ClassInfo& info, const ClassInfo& base) {
    Registry& registry = GetRegistry();
    info.base = &base;
    // Lists are registered again when tests begin a fresh world.
    if (info.isRegistered) return info;
    info.isRegistered = true;
    if (std::size_t scope = info.name.rfind("::"); scope != std::string::npos) info.name.erase(0, scope + 2);
    if (!registry.byName.emplace(info.name, &info).second) {
        Log::Error("Two classes are named " + info.name);
        return info;
    }
    registry.all.push_back(&info);
    return info;
}

const ClassInfo* Classes::Find(std::string_view name) {
    const auto& byName = GetRegistry().byName;
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}

std::span<const ClassInfo* const> Classes::All() {
    return GetRegistry().all;
}
