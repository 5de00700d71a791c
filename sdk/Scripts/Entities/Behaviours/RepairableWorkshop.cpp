#include "sdk/Scripts/Entities/Behaviours/RepairableWorkshop.h"

#include "sdk/Scripts/Map/ComponentMapObjectData.h"

void RepairableWorkshop::InitRepair() {
    Repairable::InitRepair();
    if (!Map) return;
    UseTent = Map->Settings()->TentHeight() > 0.01f;
    // Also on closed land.
    Map->IsClickableSet(&building, true, 2);
}

void RepairableWorkshop::Refresh() {
    SetMode(IsRepairing() ? 2 : IsRepaired() ? 1 : 0);
}

bool RepairableWorkshop::IsUntouched() const {
    return !IsRepaired() && !IsRepairing() && building.IsAtDefaultPosition();
}
