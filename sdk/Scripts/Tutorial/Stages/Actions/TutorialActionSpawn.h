#pragma once

#include <cstdint>

#include "engine/base/Enumeration.h"
#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/ByRoot.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class EntityBase;
class EntityData;

// Brings entities into the town, or objects that go when the root stops.
class TutorialActionSpawn : public TutorialAction {
public:
    enum class Option { Entity, Object };

    Option SpawnType = Option::Entity;
    // What came becomes the targets.
    bool SetTarget = false;
    // Those that are there count, and come along.
    bool CheckExisting = true;
    const EntityData* Entity = nullptr;
    Ref<SceneObject> Object;
    std::uint8_t Count = 1;
    Vector3 Position;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    void SpawnEntities();
    void SpawnObjects();
    void Add(EntityBase* entity);
    Vector3 FreePlace(EntityBase& entity) const;
    static void RootOnStop(ITutorialStageController* root);

    inline static Static<ByRoot<ObjectList>> SpawnPool;
};
template <>
inline constexpr auto enumMembers<TutorialActionSpawn::Option> =
    Members<TutorialActionSpawn::Option>({{"Entity", 0}, {"Object", 1}});
