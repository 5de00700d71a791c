#pragma once

#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/ISerializable.h"
#include "sdk/Scripts/Tutorial/TutorialBase.h"

class QuestActionPutReward;
class QuestActionsOrder;
class QuestData;
class QuestLogic;
class Sprite;

// A stage of a quest. With steps it waits until the player has done what they ask for; without any it is a
// scene that plays by itself.
class QuestActions : public TutorialBase, public ISerializable<JsonObject> {
public:
    enum class QuestWindowStatus : std::uint8_t { Normal, ForcedVisible, ForcedHidden };
    // How the reward comes to the player.
    enum class AutoCollectMode { Manual, AutoOpen, AutoComplete };

    // A line of the quest window. Steps make it when they are asked.
    class Objective {
    public:
        Ref<QuestLogic> Owner;
        std::string Text;
        int Progress = 0;
        int MaxProgress = 1;
        std::string Hint;

        Objective(QuestLogic* owner, std::string text, int progress, int maxProgress,
                  const Sprite* icon = nullptr, std::string hint = {});
        Objective(QuestLogic* owner, std::string text, bool isDone, const Sprite* icon = nullptr,
                  std::string hint = {});

        bool IsComplete() const;
        bool IsSkipped() const;
        void Skip();
        // Leads the player to where it is done.
        void Show() const;
        // That of the quest when the step has none.
        const Sprite* Icon() const;
        // Of the price for the whole, what is left to pay.
        int ScalePrice(int price) const;

    private:
        const Sprite* icon;
    };

    // The quest's name and the stage's place in it, or -1.
    inline static Static<Event<std::string, int>> OnGlobalQuestActionBegin;
    inline static Static<Event<std::string, int>> OnGlobalQuestActionEnd;

    // The player's level when the quest began: its steps ask for what suits that. 0 for the present one.
    int LevelFixed = 0;
    const QuestData* OwnerQuest = nullptr;
    // Those among its stages, unless others are named.
    std::vector<Ref<QuestLogic>> logic;
    QuestWindowStatus WindowStatus = QuestWindowStatus::Normal;
    // Which plays it.
    Ref<QuestActionsOrder> Orders;
    // It was restored after its reward had been claimed: nothing of it is asked for or paid again.
    bool IsSettled = false;

    void Fields(FieldVisitor& fields) override;
    std::string ToString() const;
    std::string InstancePrefix() const override;
    // Of the template, before it is copied.
    void Adopt(const QuestData* quest);

    // In easy mode the reward comes last, and by itself.
    bool EasyModeAllowed() const { return easyModeAllowed; }
    void SetEasyModeAllowed(bool value);
    bool EasyMode() const { return easyMode; }
    void SetEasyMode(bool value) { easyMode = value && easyModeAllowed; }
    AutoCollectMode AutoCollect() const { return autoCollect; }
    void SetAutoCollect(AutoCollectMode value);

    const std::vector<Ref<QuestLogic>>& AllObjectives() const { return logic; }
    const std::vector<Ref<QuestLogic>>& GetTasks() const { return logic; }
    bool IsConditionalStage() const { return !logic.empty(); }
    std::vector<Objective> GetObjectives() const;
    // Whether all objectives are, if there are any.
    bool IsComplete() const;
    // What the quest pays, with the steps' extras.
    ItemList GetReward() const;
    // In the list of quests.
    bool IsVisible() const;
    QuestActionPutReward* RewardAction() const;
    static bool IsCutsceneActive();
    // Gives the whole quest up, without a reward.
    void Abandon();

    // Leads the player to where the current step is done.
    void Show();
    void ShowObject(SceneObject* object);

    // Steps are only restored into a stage of the same shape.
    int GetSaveHash() const;
    // Absent without steps.
    JsonObject Serialize() override;
    void Deserialize(const JsonObject& record) override;

protected:
    void OnBegin() override;
    void OnStop() override;

private:
    int StageIndex() const;
    void AutoCollectRefresh();

    bool easyModeAllowed = false;
    bool easyMode = false;
    AutoCollectMode autoCollect = AutoCollectMode::Manual;
};
template <>
inline constexpr auto enumMembers<QuestActions::QuestWindowStatus> =
    Members<QuestActions::QuestWindowStatus>({{"Normal", 0}, {"ForcedVisible", 1}, {"ForcedHidden", 2}});
template <>
inline constexpr auto enumMembers<QuestActions::AutoCollectMode> =
    Members<QuestActions::AutoCollectMode>({{"Manual", 0}, {"AutoOpen", 1}, {"AutoComplete", 2}});
