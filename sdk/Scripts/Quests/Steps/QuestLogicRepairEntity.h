#pragma once

#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

// Asks for a ruin to be repaired.
class QuestLogicRepairEntity : public QuestLogic {
public:
    using IUnlockable = EntityDatabase::IUnlockable;

    const EntityData* Target = nullptr;
    // And for the tent over it to be opened.
    bool waitForBoxOpen = false;

    void Fields(FieldVisitor& fields) override;
    std::string Autoname() const override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;
    bool IsPlayable() const override { return Target; }

protected:
    void OnEnd() override;
    void OnStart() override;

private:
    // The first one in the town, if any.
    EntityBase* Building() const;
    IUnlockable* ExistingTarget() const;
    bool IsDone() const;
    void CheckRepaired(IUnlockable*) { OnDone(); }
    void OnDone();
};
