#pragma once

#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

// A step that counts what the player does from the begin of the quest on.
class QuestLogicCounter : public QuestLogic {
public:
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    virtual int Required() const = 0;
    // Of the required ones.
    virtual int GetProgress() const { return progress; }
    void Advance();
    void CheckCompleted();
    void OnStart() override { CheckCompleted(); }

    int progress = 0;
};
