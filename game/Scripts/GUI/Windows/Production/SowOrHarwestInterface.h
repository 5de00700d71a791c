#pragma once

#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"

class EntityView;

// One basket that is passed over all of a kind.
class SowOrHarwestInterface : public UIFeedBase {
public:
    // While a cell is over one of them, and when it is let go.
    inline static Static<Event<EntityView*>> OnDrag;
    inline static Static<Event<>> OnDragEnd;

    void OnRecieptEnter(int id, EntityBase* entity);
    void OnBasketEnter(EntityBase* entity);
    static bool AddJob(int id, EntityBase* entity);

protected:
    void SetUIInfo(FeedUIResult& result) override;
    bool DragHandle(SceneObject* object, int recipeId) override;
    void ReciepeDragEnd(int id, bool isCanceled) override;
};
