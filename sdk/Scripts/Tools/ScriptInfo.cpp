#include "sdk/Scripts/Tools/ScriptInfo.h"

#include <algorithm>
#include <map>

#include "engine/base/ClassInfo.h"
#include "engine/base/Text.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

namespace {

// The way a reader sorts names: letter case counts only between names that are otherwise equal.
bool IsBefore(const std::string& a, const std::string& b) {
    std::string lowerA = Text::Lower(a), lowerB = Text::Lower(b);
    return lowerA != lowerB ? lowerA < lowerB : a > b;
}

}  // namespace

ScriptInfo::ScriptInfo(const ClassInfo& baseClass, bool includeBase, bool includeNull)
    : BaseClass(baseClass) {
    std::vector<std::pair<std::string, const ClassInfo*>> found;
    for (const ClassInfo* type : Classes::All()) {
        // A class that can't be made is abstract.
        if (!type->create || !type->IsA(baseClass) || (type == &baseClass && !includeBase)) continue;
        found.emplace_back(GetFullPath(*type, baseClass), type);
    }
    std::sort(found.begin(), found.end(),
              [](const auto& a, const auto& b) { return IsBefore(a.first, b.first); });
    if (includeNull) found.insert(found.begin(), {"noone", nullptr});
    for (auto& [name, type] : found) {
        Names.push_back(std::move(name));
        Subtypes.push_back(type);
    }
}

const ScriptInfo& ScriptInfo::Get(const ClassInfo& baseClass, bool includeBase) {
    static std::map<const ClassInfo*, ScriptInfo> scriptSearchIndexer;
    return scriptSearchIndexer.try_emplace(&baseClass, baseClass, includeBase, true).first->second;
}

const ClassInfo* ScriptInfo::Item(int i) const {
    return Extensions::Get(Subtypes, i);
}

int ScriptInfo::FindIndex(const ClassInfo* targetClass) const {
    return Extensions::IndexOf(Subtypes, targetClass);
}

std::string ScriptInfo::GetFullPath(const ClassInfo& type, const ClassInfo& baseClass) {
    std::string path = type.name;
    if (&type == &baseClass) return path;
    // Object is where all classes begin and is no part of any path.
    for (const ClassInfo* parent = type.base; parent && parent->base && parent != &baseClass;
         parent = parent->base) {
        path = parent->name + "/" + path;
    }
    return path;
}
