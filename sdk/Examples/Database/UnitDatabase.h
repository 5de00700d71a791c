#pragma once

#include "sdk/Examples/Database/UnitData.h"
#include "sdk/Scripts/Database/Database.h"

class UnitDatabase : public Database {
public:
    static Ref<UnitDatabase> instance();
    const UnitData* Item(int id) const;
    std::string GetCategory(std::uint8_t) const override { return "Main"; }

protected:
    const ClassInfo& RowClass() const override { return ClassInfo::Of<UnitData>(); }
};
