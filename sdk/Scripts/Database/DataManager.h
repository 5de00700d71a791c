#pragma once

#include "engine/scene/Component.h"

class EntityDatabase;
class ItemDatabase;
class PlayerExperience;
class QuestDatabase;
class TaskDatabase;
class UnitDatabase;

// Publishes the tables when its object wakes, before everything that reads one. The latest to wake wins.
class DataManager : public Component {
public:
    static UnitDatabase* units();
    static ItemDatabase* items();
    static EntityDatabase* entities();
    static TaskDatabase* tasks();
    static QuestDatabase* quests();
    static PlayerExperience* levelData();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

private:
    Ref<UnitDatabase> _units;
    Ref<ItemDatabase> _items;
    Ref<EntityDatabase> _entities;
    Ref<TaskDatabase> _tasks;
    Ref<QuestDatabase> _quests;
    Ref<PlayerExperience> _levelData;
};
