#pragma once

#include <optional>

#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"

class EntityBase;
class EntityData;
class ItemData;
class Player;

// A step of a quest's stage: something that the player is asked to do. It hears when its quest begins and
// ends, whichever stage plays. Override OnStart to wait for what it asks, say OnProgressUpdate when there is
// more of it, and Complete when it is done. One that counts derives from QuestLogicCounter.
//
// Meanwhile it plays its own stages, such as a dialog.
class QuestLogic : public TutorialPrefab, public ISerializable<JsonObject> {
public:
    using Line = QuestActions::Objective;
    using EntityList = std::vector<EntityBase*>;
    using RowList = std::vector<const EntityData*>;

    // By any step.
    inline static Static<Event<QuestLogic*>> OnGlobalProgressUpdate;
    Event<> OnProgressUpdate;

    const Sprite* DefaultIcon = nullptr;
    // It goes on from an earlier run of the game.
    bool IsLoaded = false;
    // Counts as done.
    bool IsSkipped = false;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // The stage of the quest; none in a lesson.
    QuestActions* OwnerActions();
    void Skip();

    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

    // Its line in the quest window, if any.
    virtual std::optional<Line> GetObjectivesInfo() = 0;
    // Leads the player to where it is done.
    virtual void Show() = 0;
    // Settles what exactly it asks for; once, unless forced. Also called on templates.
    virtual void InitObjectives(bool) {}
    // The town has no use for it, so the whole quest is given up.
    virtual bool ShouldAbandon() { return false; }
    // False while nothing suits the player's level, or what it asks for is missing. The step waits then.
    virtual bool HasObjective() const { return true; }
    // What its author should look at; empty when all is there.
    virtual std::string GetObjectivesCorrect() const { return ""; }
    // False when it lacks so much that its quest must not begin.
    virtual bool IsPlayable() const { return GetObjectivesCorrect().empty(); }
    // What the stage pays for it beside the quest's reward.
    virtual ItemList GetBonusReward() { return {}; }

protected:
    // ---- Its life. Most steps listen to the game from OnQuestBegin to OnEnd ----
    // The quest has begun, whichever stage plays: what the player does counts from now on.
    virtual void OnQuestBegin() { InitObjectives(false); }
    // The player has come to the step, which may be done already.
    virtual void OnStart() = 0;
    // The stage is over, some time after the step's own OnEnd.
    virtual void OnOwnerEnd() {}
    // The whole quest is over.
    virtual void OnQuestEnd() {}

    void OnBegin() override;
    void Abandon();

    // Who makes the item, or what it is for.
    static std::string GetItemHint(const ItemData* item);
    static std::string Title(std::string_view tag, std::string_view name);

    // ---- For Show. With `showShop` the shop opens when there is nothing to be shown. ----
    void ShowObject(const EntityList& entities, bool showShop);
    void ShowObject(EntityBase* entity, bool showShop);
    void ShowObject(const RowList& types, bool showShop);
    void ShowObject(const EntityData* type, bool showShop);
    void ShowObject(const std::vector<Ref<SceneObject>>& objects);
    void ShowObject(SceneObject* object);

private:
    void TryStart();
    void OnLevelUp(::Player* player);
    void CheckQuestBegin(QuestActionsOrder* order);
    void HearQuestBegin();
    void CheckQuestComplete(QuestActionsOrder* order);
    void OnRootStopped(ITutorialStageController* root);

    bool hasHeardBegin = false;
};
