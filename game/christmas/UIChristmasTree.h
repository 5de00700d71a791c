#pragma once

#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"

class UIOrderRewardProgress;

// How full of joy the Christmas tree is, and the decorations that the player drags onto it.
class UIChristmasTree : public UIFeedBase {
public:
    Ref<UIOrderRewardProgress> Progressbar;

    void Fields(FieldVisitor& fields) override;
    using WindowBase::Open;
    bool Open(EntityBase* entity) override;

protected:
    void SetUIInfo(FeedUIResult& result) override;
    void InitReciept(const Recipes& recipes) override;
    bool DragHandle(SceneObject* object, int recipeId) override;
};
