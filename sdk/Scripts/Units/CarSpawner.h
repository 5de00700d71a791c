#pragma once

#include <optional>
#include <vector>

#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Entities/Enumerations.h"

class EntityView;
class Player;
class SceneObject;
class TownUnit;
class Unit;

// Keeps cars on the roads: each comes into town, drives to a building and leaves again.
class CarSpawner : public Component {
public:
    struct CarLevelSettings {
        int Level = 0;
        int MaxUnits = 0;

        void Fields(FieldVisitor& fields);
    };

    inline static ::Instance<CarSpawner> Instance;

    // Those that are on the road already when the town appears.
    int UnitsOnStart = 2;
    // How many cars there may be; the last entry that the player has reached counts.
    std::vector<CarLevelSettings> Settings;
    // Templates.
    std::vector<Ref<SceneObject>> Cars;
    std::vector<Ref<Unit>> Existing;
    // Where cars drive to.
    std::vector<EntityCategory> PossibleTargets;
    std::vector<Ref<EntityView>> Targets;
    Vector3 InPoint;
    Vector3 OutPoint;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    int CurrentCount() const;
    int CommonCount() const { return int(Existing.size()); }
    // Takes all cars away, or lets them come again.
    void SetCarsEnabled(bool value);
    void Clear();
    void Respawn();
    void Despawn(Unit* car);
    // From the pool "Mobs".
    static TownUnit* Spawn(SceneObject* original);
    SceneObject* GetRandomPrefab() const;

private:
    void Begin();
    void OnVisible(EntityView* view, bool isVisible);
    void OnBeforeLoad(Player* player, bool isFirstLoad);
    void OnAfterLoaded(Player* player, bool isFirstLoad);
    Routine InitCarSpawn();
    Routine Respanwer();
    // At the place, or where cars come in.
    void SpawnUnit(std::optional<Vector3> position = {});
    void OnStop(Unit* car);

    bool isEnabled = true;
    RoutineHandle routine;
};
