#pragma once

#include "engine/base/Vector2.h"
#include "sdk/Scripts/Entities/Behaviours/EntityAnimal.h"
#include "sdk/Scripts/Entities/Components/EntityJob.h"
#include "sdk/Scripts/Units/UnitPath.h"

class ComponentMapObjectData;
class UnitPathMono;

// A fenced yard with animals of one kind.
class EntityYard : public EntityBase {
public:
    // An animal was fed, or has made something.
    Event<EntityAnimal*> OnFed;
    Event<EntityAnimal*, SharedJob> OnProduce;

    std::vector<Ref<EntityAnimal>> Units;
    const ::EntityData* UnitType = nullptr;
    // Along x and z.
    Vector2 YardSize;
    // So many come with the yard, and so many find room.
    int MinUnits = 0;
    int MaxUnits = 0;
    Ref<ComponentMapObjectData> Map;
    Ref<ComponentAnimatorData> Anim;

    bool HasRoom() const { return int(Units.size()) < MaxUnits; }
    bool UnitExist(const EntityAnimal* animal) const;
    // Does nothing when there is no room.
    virtual void UnitAdd(EntityAnimal* animal, bool);
    virtual void UnitRemove(EntityAnimal* animal);
    // Where an animal may stand, in the world. A free stand is taken for it.
    Vector3 GetYardPosition(EntityAnimal* except);
    // None without one.
    const UnitPath* GetPath();
    UnitPathMono* PathData() const { return pathData; }

    void Init() override;
    void Start() override;
    void Destroy(bool isClearing, bool removeViewObject) override;
    JsonObject Serialize() override;
    void AfterDeserialize(const JsonObject& record) override;
    void OnViewEnable() override;

private:
    void UpdateAnimation(ComponentJobQueueData* queue, SharedJob job);
    void DidFed(ComponentJobQueueData* queue, SharedJob job);
    void DidProduce(ComponentJobQueueData* queue, SharedJob job);
    void Show(EntityAnimal* animal);
    bool IsCrowded(const Vector3& point, const EntityAnimal* except) const;

    Ref<UnitPathMono> pathData;
};
