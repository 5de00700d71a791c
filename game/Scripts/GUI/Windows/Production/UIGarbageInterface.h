#pragma once

#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "sdk/Scripts/Localization/StringLocale.h"

class QuestData;

// Obstacles: the player passes the tool over them.
class UIGarbageInterface : public UIFeedBase {
public:
    // The window stays closed until the player has come so far.
    bool IsQuestRequired = false;
    const QuestData* QuestRequired = nullptr;
    int LevelRequired = 1;
    // Says so; {0} is the level.
    StringLocale OnBlockedMessage;

    void Fields(FieldVisitor& fields) override;
    // Clears them when the tools are paid. What can't be cleared by then leaves its tool to the player.
    static void BuyToolsFor(const std::vector<Ref<EntityBase>>& obstacles, const ItemData* tool);

protected:
    bool TryOpen() override;
    void SetTargets(EntityBase* entity) override;
    void SetUIInfo(FeedUIResult& result) override;
    void InitReciept(const Recipes& recipes) override;
    bool DragHandle(SceneObject* object, int recipeId) override;
    void StartQueueJobStart(int recipeId) override;

private:
    const ItemData* tool = nullptr;
};
