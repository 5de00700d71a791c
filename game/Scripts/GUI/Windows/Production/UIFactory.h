#pragma once

#include "engine/base/Vector2.h"
#include "game/Scripts/GUI/Windows/Production/UIFarm.h"

class DropPanel;
class EntityBusiness;
class TaskPanel;

// A workshop: recipes are dragged out of their place into its queue.
class UIFactory : public UIFarm {
public:
    Ref<::TaskPanel> TaskPanel;
    // The goods that are done while the window is open.
    Ref<::DropPanel> DropPanel;
    Ref<Button> closeButton;
    // That no more goods find room there.
    Ref<SceneObject> attentionText;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    using UIFarm::Open;
    // Goods that wait are collected instead.
    bool Open(EntityBase* entity) override;
    std::function<void()> WayBack() override;

protected:
    void SetTargets(EntityBase* entity) override;
    void AfterInit() override;
    void SetUIInfo(FeedUIResult& result) override;
    bool DragHandle(SceneObject*, int) override { return false; }
    void ReciepeDragStart(int id) override;
    void ReciepeDragEnd(int id, bool isCanceled) override;
    void OnProduceBegin(ComponentJobQueueData* queue, SharedJob job) override;
    void OnProduceEnd(ComponentJobQueueData* queue, SharedJob job) override;
    void OnClose() override;
    void OnAnimatorFinish() override;

private:
    void OnDropUpdate(ComponentJobQueueData* queue);

    Ref<EntityBusiness> _factory;
    // What the dragged cell makes.
    const ItemData* producing = nullptr;
    Vector2 startPosition;
};
