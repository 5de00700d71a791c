#include "sdk/Examples/Database/UnitDatabase.h"

#include "sdk/Scripts/Database/DataManager.h"

UnitDatabase* UnitDatabase::instance() { return DataManager::units(); }

const UnitData* UnitDatabase::Item(int id) const {
    for (const DatabaseEntry* row : entries) {
        if (row->id == id) return dynamic_cast<const UnitData*>(row);
    }
    return nullptr;
}
