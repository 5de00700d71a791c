#pragma once

#include <memory>
#include <vector>

#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Routine.h"
#include "game/Scripts/GUI/Windows/ITargetedWindow.h"
#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Animator;
class EntityData;
class GroupLayoutPool;
class ItemData;
class LineRenderer;
class Sprite;

// A window whose cells the player drags over the town: to plant, feed, bake, harvest or clear. It knows the
// entities for which it is open; what a cell does with them is up to the derived ones.
class UIFeedBase : public WindowBase, public ITargetedWindow {
public:
    using Recipe = std::shared_ptr<ItemCraftData>;
    using Recipes = std::vector<Recipe>;
    using Queues = std::vector<ComponentJobQueueData*>;
    using Entities = std::vector<EntityBase*>;

    struct CustomEntityIcon {
        const EntityData* Entity = nullptr;
        const Sprite* Icon = nullptr;
        void Fields(FieldVisitor& fields);
    };
    struct FeedUIResult {
        // Of the one cell that collects.
        const Sprite* HarvestSprite = nullptr;
        Recipes Receipes;
        // What is under way.
        Queues ProgressbarTargets;
        // With nothing to drag the window closes.
        bool AutoClose = true;
    };

    // Through so many targets the guide line goes.
    static constexpr int SwipeLineMaxEntities = 5;

    // The one that is open now.
    inline static Static<Ref<UIFeedBase>> CurrentFeedWindow;

    Ref<GroupLayoutPool> RecieptItems;
    Ref<SceneObject> panel;
    // Points at the town, again and again after so many seconds.
    Ref<Animator> arrowAnimation;
    float animDelay = 8;
    // Shows how to pass over several targets.
    Ref<LineRenderer> LineDrawer;
    // Shows over entities whose job waits for the end of the drag.
    Ref<SceneObject> loadBubble;
    // A tap on an entity with products collects them, and the window stays closed.
    bool CollectInTap = false;
    bool AutoZoomIn = false;
    std::vector<CustomEntityIcon> customIcons;

    void Fields(FieldVisitor& fields) override;
    using WindowBase::Open;
    bool Open(EntityBase* entity) override;
    // Whether the player's level is high enough for the first recipe; otherwise it is told.
    static bool GotEnableReceipe(const EntityBase* entity);
    std::vector<EntityBase*> GetTargets() const override;
    // Where one cell hangs, or each of two.
    static std::vector<Vector3> GetPosition(int count);
    // The cell of the item in the open window.
    static SceneObject* GetItemObject(const ItemData* item, bool returnFirstIfNotFound);
    void Init(EntityBase* entity);
    void RefreshUI() { UpdateUI(false); }

    bool IsDragging() const { return isDragging; }
    // Something was done in the present drag.
    bool IsCollected() const { return isCollected; }

protected:
    virtual void SetTargets(EntityBase* entity);
    virtual void AfterInit() {}
    virtual void SetUIInfo(FeedUIResult& result) = 0;
    virtual void InitReciept(const Recipes& recipes);
    // Whether the cells stand in columns.
    void SetAxis(bool isVertical);
    virtual void InitBasket(const Sprite* sprite);
    // The only cell, for what is cleared away.
    void InitTool(const ItemData* tool);
    virtual void UpdateUI(bool noClose);
    // True when something was done with the object under the finger.
    virtual bool DragHandle(SceneObject* object, int recipeId) = 0;
    // All objects under the finger count, not only the topmost.
    virtual bool UseMultiraycast() const { return false; }
    virtual void ReciepeDragStart(int id);
    virtual void ReciepeDragEnd(int id, bool isCanceled);
    virtual void OnProduceBegin(ComponentJobQueueData*, SharedJob) { CollectedItem.clear(); }
    virtual void OnProduceEnd(ComponentJobQueueData*, SharedJob) { CollectedItem.clear(); }
    virtual void HidePanelAndItems();
    void OnOpen() override;
    void OnClose() override;
    void OnAnimatorFinish() override;

    EntityBase* Target() const { return targets.empty() ? nullptr : targets.front().Get(); }
    ComponentJobQueueData* TargetJob() const;
    Queues TargetJobs() const;
    void ShowPanel();
    void HidePanel();
    void AddInCollectedItem(EntityBase* entity);
    bool IsInCollectedItem(const EntityBase* entity) const;
    // For want of goods. Its job is paid together with the others when the drag ends.
    void StartQueueAdd(EntityBase* entity, const Sprite* icon);
    virtual void StartQueueJobStart(int recipeId);
    void StartQueueClear();
    // As authored for the entity's type, or none.
    const Sprite* GetSawingIcon(const EntityBase* entity) const;
    const Sprite* IconOf(const Sprite* sprite) const;
    static EntityBase* EntityOf(const SceneObject* object);
    // Cells show the product, or the food for the only one.
    static Recipe FindRecipe(const EntityBase* entity, int itemId);

    std::vector<Ref<EntityBase>> targets;
    std::vector<Ref<EntityBase>> startQueue;

private:
    Routine DragHandlerRoutine(int id);
    // What lies there, unless it was met in this frame already.
    void Meet(Vector2 point, int id, std::vector<Ref<SceneObject>>& met);
    Routine UpdateAnimation();
    Routine DrawerShow();
    void ShowGuideLine(bool isHarvest);
    void HideGuideLine();
    void CancelDrag();
    void ShowArrow(bool isVisible);
    void StartAnim();
    void OnScrollBegin();
    void Unsubscribe();

    Ref<EntityBase> _openTarget;
    // Those with which the present drag is done.
    std::vector<Ref<EntityBase>> CollectedItem;
    bool isDragging = false;
    bool isCollected = false;
    // While the view is near.
    float originalZoom = -1;
};
