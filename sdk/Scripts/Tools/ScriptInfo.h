#pragma once

#include <string>
#include <vector>

class ClassInfo;

// The concrete classes of the program that derive from one base class, in the order of their paths below it.
class ScriptInfo {
public:
    // With `includeNull` the list begins with an entry for no class, named "noone".
    ScriptInfo(const ClassInfo& baseClass, bool includeBase, bool includeNull);

    // Made once for each base class, with an entry for no class: the first caller's `includeBase` holds for
    // all.
    static const ScriptInfo& Get(const ClassInfo& baseClass, bool includeBase = false);

    const ClassInfo& BaseClass;
    std::vector<const ClassInfo*> Subtypes;
    std::vector<std::string> Names;

    // None when there is no such position.
    const ClassInfo* Item(int i) const;
    // -1 when the class isn't in the list.
    int FindIndex(const ClassInfo* targetClass) const;

    // The names from the class just below `baseClass` down to `type`, joined by "/".
    static std::string GetFullPath(const ClassInfo& type, const ClassInfo& baseClass);
};
