#pragma once

#include <map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/ClickerManager/ClickerGroup.h"

class ClickerArea;
class ClickerObject;
struct ClickerObjectInfo;
class EntityClicker;
class EntityData;
class EntityGroup;
class ItemData;
class Player;
class PrefabGroup;
class QuestActionsOrder;

// Decides which clickers of the town can be tapped, and what becomes of a tap.
class ClickerManager : public Component {
public:
    // One of the two: an entity, or the kind of one that appeared by itself.
    struct Clicked {
        EntityClicker* Entity = nullptr;
        const ClickerObjectInfo* Kind = nullptr;
    };

    // Group, what was tapped, its view. The subscribers pay; a tap counts only when all answer true.
    inline static Static<ConsentEvent<ClickerGroup*, const Clicked&, SceneObject*>> OnClicked;
    // A tap has counted.
    inline static Static<Event<ClickerGroup*>> OnUsed;

    // For kinds without an object of their own.
    Ref<SceneObject> DefaultObject;
    std::vector<EntityGroup*> groups;
    std::vector<PrefabGroup*> temps;

    // The one in the scene, also before it wakes.
    static Ref<ClickerManager> Instance();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;

    const std::vector<Ref<ClickerArea>>& Areas() const { return areas; }
    int GetNextId() { return ++maxId; }

    // ---- Lookups ----
    EntityGroup* FindGroup(const EntityData* row) const;
    ClickerGroup* FindGroup(int groupIndex) const;
    template <class T>
    T* FindGroup(int groupIndex) const {
        return dynamic_cast<T*>(FindGroup(groupIndex));
    }
    std::vector<EntityClicker*> GetGroupEntities(const EntityGroup* group) const;
    std::vector<ClickerObject*> GetGroupEntities(const PrefabGroup* group) const;
    std::vector<EntityClicker*> GetGroupEntities(const EntityData* row) const;
    // Views of what gives the item. Entities that can't be tapped now are left out when `readyOnly`.
    std::vector<SceneObject*> GetGroupEntities(const ItemData* item, bool readyOnly) const;
    std::vector<SceneObject*> GetGroupEntities(const std::vector<int>& groupIndexes, bool readyOnly) const;
    std::vector<SceneObject*> GetGroupEntities(int groupIndex, bool readyOnly) const;
    // The areas in which the group's clickers appear.
    std::vector<ClickerArea*> GetSpawner(int groupIndex) const;
    int GetMaxCount(const EntityData* row) const;
    // The numbers of the groups that can give the item.
    std::vector<int> GetProducer(int itemId) const;

    // ---- Taps. True when it counted. ----
    bool DoClick(EntityClicker* clicker);
    bool DoClick(ClickerObject* clicker);
    static void Deactivate(ClickerGroup* group);

    // ---- Showing clickers ----
    void Activate();
    // Never chooses `except`.
    void Activate(EntityGroup* group, EntityClicker* except = nullptr);
    void Activate(PrefabGroup* group);
    void Activate(const EntityData* row, EntityClicker* except = nullptr);
    void Activate(EntityClicker* clicker);
    void ActivateAuto(ClickerGroup* group);
    void ActivateOne(PrefabGroup* group);
    // By the player's level and quests. A group that lacks its quest is activated when that begins.
    bool CheckConditions(ClickerGroup* group);
    // A quest has begun.
    void TryLaunch(QuestActionsOrder* begun);

    // Tells the player how long it takes until a clicker of the group appears. The caller runs it.
    static Routine ShowAppearTimer(PrefabGroup* group);

private:
    void DoClear(Player* player, bool firstLoad);
    std::vector<int> FindProducer(const ItemData* item) const;
    void FindProducers();
    std::vector<ClickerGroup*> AllGroups() const;
    std::vector<ClickerArea*> AreasOf(const PrefabGroup* group) const;
    static void WarnOfStray(const EntityData* row);
    static bool IsReachable(const ClickerObject* clicker);
    Routine ActivateLater(PrefabGroup* group);

    inline static ::Instance<ClickerManager> instance;

    int maxId = -1;
    std::vector<Ref<ClickerArea>> areas;
    // By item id.
    std::vector<std::vector<int>> producers;
    std::map<const EntityData*, EntityGroup*> groupLinks;
    // Groups that wait for their quest.
    std::vector<ClickerGroup*> subscribed;
};
