#pragma once

#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"

// Fields and animals: the player passes a seed, food or a basket over all of a kind.
class UIProduceInterface : public UIFeedBase {
public:
    enum class Mode { Timer, Collect, BeginJob };

    // A tap on one that works shows all that work.
    std::vector<EntityCategory> massSelectCategories;

    void Fields(FieldVisitor& fields) override;

protected:
    void SetTargets(EntityBase* entity) override;
    void SetUIInfo(FeedUIResult& result) override;
    bool DragHandle(SceneObject* object, int recipeId) override;

    Mode mode = Mode::BeginJob;
};
