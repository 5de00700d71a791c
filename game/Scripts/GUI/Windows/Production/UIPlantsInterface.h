#pragma once

#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"

// Plants: how long one still grows, or the tool that clears the dead ones.
class UIPlantsInterface : public UIFeedBase {
protected:
    void SetTargets(EntityBase* entity) override;
    void SetUIInfo(FeedUIResult& result) override;
    void InitReciept(const Recipes& recipes) override;
    bool DragHandle(SceneObject* object, int recipeId) override;
    void ReciepeDragEnd(int id, bool isCanceled) override;
    void OnClose() override;

private:
    // The one that was tapped is dead.
    bool isDead = false;
    // None was cleared yet.
    bool isFirst = true;
    const ItemData* _itemRequired = nullptr;
};
