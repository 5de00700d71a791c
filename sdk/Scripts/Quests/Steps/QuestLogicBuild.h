#pragma once

#include "sdk/Scripts/Entities/Enumerations.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

class EntityBuilder;
class EntityClearable;

// Asks for so many buildings of one kind.
class QuestLogicBuild : public QuestLogic {
public:
    enum class Kind { ByKind, ByCategory };

    Kind SelectionType = Kind::ByKind;
    const EntityData* Data = nullptr;
    EntityCategory Category = EntityCategory::None;
    // Below 0, so many more than there are when the quest begins.
    int Count = 1;
    // Building them takes no time.
    bool AutomaticSpeedUp = false;
    // Building sites count, too.
    bool IncludeIncomplete = false;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override { return "Build: " + GetObjectiveName(); }
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    void OnQuestBegin() override;
    void OnOwnerEnd() override;
    void OnStart() override;
    virtual int GetProgress() const;

private:
    std::string GetObjectiveName() const;
    bool IsWanted(const EntityData* row) const;
    void OnSiteConfirmed(EntityBuilder* site, bool isAccepted);
    void OnBuilt(EntityBase* entity, bool isBuilt);
    void OnCleared(EntityClearable* obstacle, bool isSuccess);
    void CheckComplete(const EntityData* row);
};
template <>
inline constexpr auto enumMembers<QuestLogicBuild::Kind> =
    Members<QuestLogicBuild::Kind>({{"ByKind", 0}, {"ByCategory", 1}});
