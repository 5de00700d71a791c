#pragma once

#include "engine/base/Enumeration.h"
#include "sdk/Scripts/Database/DatabaseEntry.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Localization/StringLocale.h"

class QuestActions;
class QuestActionsOrder;
class SceneObject;

// Each has a list of its own in the player's quest manager.
enum class QuestCategory { Generic, Story, Character, Special };
template <>
inline constexpr auto enumMembers<QuestCategory> =
    Members<QuestCategory>({{"Generic", 0}, {"Story", 1}, {"Character", 2}, {"Special", 3}});

// A quest of the story: who may begin it, what it pays, and the stages that it plays.
class QuestData : public DatabaseEntry {
public:
    QuestCategory Category = QuestCategory::Generic;
    StringLocale Title;
    StringLocale Description;
    // What the one who gives it looks like.
    Ref<SceneObject> GiverPrefab;
    int Level = 1;
    std::vector<const QuestData*> RequiredQuests;
    ItemList Reward;
    // The player is asked before it begins.
    bool UsePending = true;
    // It can only begin at exactly its level.
    bool LevelBinding = false;
    Ref<SceneObject> holder;
    // Each player plays a copy of the object that carries it. None when a step can't be played: such a quest
    // never begins.
    Ref<QuestActionsOrder> order;

    void Fields(FieldVisitor& fields) override;
    void AfterLoad() override;

    SceneObject* Holder() const { return holder; }
    QuestActionsOrder* Order() const { return order; }
    const std::vector<Ref<QuestActions>>& Stages() const;
    // None outside the list.
    QuestActions* GetStage(int position) const;
    // New stacks. An experience of 0 stands for the rest of the player's level.
    ItemList GetReward() const;

    const std::vector<Ref<iComponent>>* ComponentList() const override { return nullptr; }
    std::string GetCategoryKey() const override;
    std::uint8_t GetCategoryID() const override { return std::uint8_t(Category); }
    void SetCategory(std::uint8_t value) override { Category = QuestCategory(value); }
};
