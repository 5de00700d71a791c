#pragma once

#include "sdk/Scripts/Entities/Behaviours/Repairable.h"

// For a building whose queue produces later. It counts as repaired only when the player has opened the tent.
class RepairableWorkshop : public Repairable {
public:
    using Repairable::Repairable;

    bool IsRepairing() const override { return !IsRepaired() && Repairable::IsRepairing(); }
    void Refresh() override;

protected:
    void InitRepair() override;
    bool IsUntouched() const override;
};
