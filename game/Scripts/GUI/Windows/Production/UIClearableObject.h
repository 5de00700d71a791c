#pragma once

#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"

class EntityClearable;

// Obstacles that the player rubs away with a tool.
class UIClearableObject : public UIFeedBase {
protected:
    void SetTargets(EntityBase* entity) override;
    void SetUIInfo(FeedUIResult& result) override;
    bool DragHandle(SceneObject* object, int recipeId) override;
    void ReciepeDragStart(int id) override;
    void ReciepeDragEnd(int id, bool isCanceled) override;
    void OnClose() override;

private:
    EntityClearable* Obstacle() const;
    void OnClearEnd(bool isSuccess);
};
