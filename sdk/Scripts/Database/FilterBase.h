#pragma once

#include <string>

#include "engine/base/Ref.h"
#include "engine/content/DataAsset.h"

class FilterBase;

// Extra data that rows carry without their class declaring it. A filter kind has one part for each category
// and one for each row.
class FilterData : public DataAsset {
public:
    Ref<FilterBase> Owner;
    void Fields(FieldVisitor& fields) override;
};
class FilterGlobalData : public FilterData {};
class FilterLocalData : public FilterData {
public:
    // The category's part of the same kind.
    Ref<FilterGlobalData> Globals;
    void Fields(FieldVisitor& fields) override;
};

class FilterBase : public DataAsset {
public:
    virtual std::string GetFilterName() const = 0;
    virtual std::string GetFilterDescription() const = 0;
};
