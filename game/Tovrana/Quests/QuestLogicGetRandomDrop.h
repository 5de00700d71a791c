#pragma once

#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

class EntityProducer;

// Lets something turn up at random among collected products, until the player has enough of it.
class QuestLogicGetRandomDrop : public QuestLogic {
public:
    SharedItem ItemToGet;
    float DropChance = 0.01f;

    void Fields(FieldVisitor& fields) override;
    std::optional<Line> GetObjectivesInfo() override;
    void Show() override;
    std::string GetObjectivesCorrect() const override;

protected:
    void OnQuestBegin() override;
    void OnQuestEnd() override;
    void OnStart() override;

private:
    int GetProgress() const;
    void OnCollect(EntityProducer*);
};
