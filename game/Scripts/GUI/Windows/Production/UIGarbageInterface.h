#pragma once

#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"

// Obstacles and dead plants: the player passes the tool over them.
class UIGarbageInterface : public UIFeedBase {
protected:
    void SetTargets(EntityBase* entity) override;
    void SetUIInfo(FeedUIResult& result) override;
    void InitReciept(const Recipes& recipes) override;
    bool DragHandle(SceneObject* object, int recipeId) override;
    void StartQueueJobStart(int recipeId) override;

private:
    const ItemData* tool = nullptr;
};
