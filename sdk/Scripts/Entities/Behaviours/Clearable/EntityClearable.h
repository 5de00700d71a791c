#pragma once

#include "sdk/Scripts/Database/RowId.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/Items/ItemLight.h"

class ClearableObject;
class QuestData;

// An obstacle that the player rubs away. Something else may stand in its place then, as which it already
// counts.
class EntityClearable : public EntityBase {
public:
    int Level = 1;
    // Numbers of rows; without such a row there is no condition, and nothing follows.
    RowId<QuestData> QuestRequired = -1;
    RowId<::EntityData> EntityOnClear = -1;
    std::vector<ItemLight> GiveOnClear;
    // They are left on the ground.
    std::vector<ItemLight> SpawnOnClear;
    // Whether the attempt has succeeded. The obstacle is gone by then.
    Event<bool> OnClearEnd;
    inline static Static<Event<EntityClearable*, bool>> OnGlobalClearEnd;

    void Fields(FieldVisitor& fields) override;
    // The player begins to rub.
    void ClearingBegin();
    bool ClearingEnd();

    const ::EntityData* EntityData() const override { return viewedAs ? viewedAs : EntityDataActual(); }
    void Init() override;
    SceneObject* ViewObjectInstantiate(const ::EntityData* row) override;
    void OnViewEnable() override;
    void OnViewDisable() override;
    JsonObject Serialize() override;

private:
    bool Refuse(bool isOwnTown);
    void OnCleared(bool isSuccess);
    void Clear();
    void Scatter(const SharedItem& item);

    Ref<ClearableObject> obj;
    const ::EntityData* viewedAs = nullptr;
};
