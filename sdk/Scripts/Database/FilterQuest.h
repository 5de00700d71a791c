#pragma once

#include <string>

#include "sdk/Scripts/Database/FilterBase.h"
#include "sdk/Scripts/Tools/LooseValue.h"

class TaskData;

// A value that is read from a field of a chosen object.
class FilterSerializedGlobalData : public FilterGlobalData {
public:
    std::string FieldName;
    void Fields(FieldVisitor& fields) override;
};
class FilterQuestLocalData : public FilterLocalData {
public:
    const TaskData* Target = nullptr;
    void Fields(FieldVisitor& fields) override;
    // Null without the category's part, which names the field.
    LooseValue Value() const;
};
class FilterQuest : public FilterBase {
public:
    std::string GetFilterName() const override { return "By MainGenerator Field"; }
    std::string GetFilterDescription() const override {
        return "Allows to filter by any field of MainGenerator database entry";
    }
};
