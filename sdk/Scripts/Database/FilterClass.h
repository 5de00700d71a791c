#pragma once

#include <string>

#include "engine/base/ClassInfo.h"
#include "sdk/Scripts/Database/FilterBase.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"

class FilterClassLocalData : public FilterLocalData {
public:
    TypeSerialized Type;
    void Fields(FieldVisitor& fields) override;
};
template <class T>
class FilterClass : public FilterBase {
public:
    std::string GetFilterName() const override { return "By Type: " + ClassInfo::Of<T>().name; }
    std::string GetFilterDescription() const override {
        return "Lets you choose any class, inherited from type " + ClassInfo::Of<T>().name;
    }
};
