#include "sdk/Examples/Database/UnitDatabase.h"

#include "sdk/Scripts/Database/DataManager.h"

Ref<UnitDatabase> UnitDatabase::instance() {
    return DataManager::units();
}

const UnitData* UnitDatabase::Item(int id) const {
    return static_cast<const UnitData*>(FindEntry(id));
}
