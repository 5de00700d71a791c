#include "sdk/Scripts/Database/DataManager.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Examples/Database/Quests/QuestDatabase.h"
#include "sdk/Examples/Database/TaskDatabase.h"
#include "sdk/Examples/Database/UnitDatabase.h"
#include "sdk/Scripts/User/PlayerExperience.h"

namespace {

struct Published {
    Ref<UnitDatabase> units;
    Ref<ItemDatabase> items;
    Ref<EntityDatabase> entities;
    Ref<TaskDatabase> tasks;
    Ref<QuestDatabase> quests;
    Ref<PlayerExperience> levelData;
};

Published published;

// Half a file may lack the table, but its rows stand in others, and saves name them.
template <class Table>
void Complete(Ref<Table>& table) {
    if (!table) table = Database::GetFirstInstance<Table>();
    if (table) return;
    std::string name(ClassInfo::Of<Table>().name);
    Log::Error("The content has no " + name + ", only its rows");
    table = Create<Table>();
    table->name = name;
    Content::Add(table);
    table->AfterLoad();
}

}  // namespace

UnitDatabase* DataManager::units() {
    return published.units;
}
ItemDatabase* DataManager::items() {
    return published.items;
}
EntityDatabase* DataManager::entities() {
    return published.entities;
}
TaskDatabase* DataManager::tasks() {
    return published.tasks;
}
QuestDatabase* DataManager::quests() {
    return published.quests;
}
PlayerExperience* DataManager::levelData() {
    return published.levelData;
}

void DataManager::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("units", _units)("items", _items)("entities", _entities);
    fields("tasks", _tasks)("quests", _quests)("levelData", _levelData);
}

void DataManager::OnWake() {
    Complete(_units);
    Complete(_items);
    Complete(_entities);
    Complete(_tasks);
    Complete(_quests);
    if (!_levelData) {
        Log::Error("The content has no PlayerExperience, so nobody reaches a new level");
        _levelData = GetObject()->AddComponent<PlayerExperience>();
    }
    published = {_units, _items, _entities, _tasks, _quests, _levelData};
}
