#pragma once

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Examples/Database/Quests/QuestActions.h"

// Plays the stages of a quest one after another.
class QuestActionsOrder : public Component, public ISerializable<JsonObject> {
public:
    // With the names of the order and the stage, and the stage's place.
    inline static Static<Event<std::string, int, std::string>> onGlobalActionBegin;
    inline static Static<Event<std::string, int, std::string>> onGlobalActionEnd;
    // A stage has begun.
    Event<QuestActions*> OnStartEvent;
    // The last one is over, or the quest was given up.
    Event<> OnStopEvent;

    const QuestData* OwnerQuest = nullptr;
    std::vector<Ref<QuestActions>> Acts;
    // The reward was claimed, or is lost.
    bool IsComplete = false;

    void Fields(FieldVisitor& fields) override;
    // Of the template, before it is copied.
    void Adopt(const QuestData* quest);

    // None between two stages.
    QuestActions* Active() const { return active; }
    // Goes on from an earlier run of the game.
    bool IsLoaded() const { return isLoaded; }
    // It leaves before its quest is over: its steps take nothing from the player any more.
    bool IsBrokenOff() const { return isBrokenOff; }

    void Begin();
    void Stop();
    // Without telling anybody.
    void Destroy();

    // Absent when no stage plays.
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

private:
    void OnStageStopped(ITutorialStageController* controller);

    int stage = 0;
    Ref<QuestActions> active;
    bool isLoaded = false;
    bool isBrokenOff = false;
};
