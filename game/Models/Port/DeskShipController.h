#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/StationRequest.h"
#include "sdk/Scripts/Entities/IEntityView.h"

class BoatBoxes;
class EntityPort;
class WorldText;

// The desk of the port, with a crate for each request.
class DeskShipController : public Component, public IEntityView {
public:
    // When the ship will be back, while it is away.
    Ref<WorldText> TimeText;
    Ref<EntityPort> port;
    Ref<BoatBoxes> BoxPrefab;
    // From the crates' parent.
    std::vector<Vector3> BoxPositions;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(EntityBase* entity, const EntityData* row) override;

    void Refresh();
    void InitBoxes();
    void HideBoxes();
    // The crates pop up one after another.
    void Load();
    void OnComplete(const SharedRequest& request);
    // None when no crate shows it.
    BoatBoxes* GetBox(const SharedRequest& request) const;

private:
    void RefreshAndLoad();
    Routine LoadBoxes();
    Routine SetTime();

    // As many as there are positions.
    std::vector<Ref<BoatBoxes>> boatBoxes;
    RoutineHandle loadBoxesRoutine;
    RoutineHandle timeRoutine;
};
