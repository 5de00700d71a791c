#include "game/Models/RepairSign.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRepairable.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/Zones/AreaManager.h"

void RepairSign::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("picture", picture);
}

void RepairSign::OnEnabled() {
    StartRoutine(this, Watch());
}

Routine RepairSign::Watch() {
    while (true) {
        auto view = GetObject()->GetComponentInParent<EntityView>();
        auto* building = view ? dynamic_cast<EntityRepairable*>(view->Entity.Get()) : nullptr;
        picture->SetActive(building && CanRepair(*building));
        co_await Seconds(0.5f);
    }
}

bool RepairSign::CanRepair(const EntityRepairable& building) {
    if (!building.GetPlayer()->IsCurrent() || !building.RepairInfo || building.IsRepairing()) return false;
    const Area* land = AreaManager::FindArea(building.ViewObjectWorldPosition());
    return (!land || land->Unlocked()) && building.GetPlayer()->level() >= building.RepairInfo->Level;
}
