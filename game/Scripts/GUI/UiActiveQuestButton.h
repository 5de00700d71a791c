#pragma once

#include "sdk/Scripts/GUI/GUIItem.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class ClipPlayer;
class Image;
class QuestActions;
class QuestActionsOrder;
class QuestData;
class QuestLogic;
class ResourceIndicator;
class SceneObject;

// A running quest in the column. It says whether the quest is new, has got on or waits to be paid, and opens
// its window.
class UiActiveQuestButton : public GUIItem {
public:
    Ref<Image> image;
    Ref<Button> button;
    Ref<ResourceIndicator> indicatorDone;
    Ref<ResourceIndicator> indicatorUpdate;
    Ref<SceneObject> indicatorNew;
    Ref<SceneObject> shine;
    // With the clips "New", "Default" and "Hide".
    Ref<ClipPlayer> anim;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDestroy() override { SetOrder(nullptr); }

    ::QuestActionsOrder* QuestActionsOrder() const;
    void Init(::QuestActionsOrder* order, bool isNew);
    bool IsClickable() const;
    void SetIsClickable(bool value);

    // The player has nothing left to do.
    bool IsComplete() const;
    bool IsIconVisible() const;
    bool IsHiddenQuest() const;
    void ShowDone();
    void ShowNew();
    void ShowUpdate();
    // All but the one for done.
    void HideIndicators();
    void HideAllIndicators();

    // The quest is over. False when it can't be seen.
    bool HideAnim();
    void HideAnimEnd();
    void OnOrderStopped();
    void Complete();
    // Free for another quest.
    void DisableObject();

private:
    void SetOrder(::QuestActionsOrder* order);
    void OnClick();
    void StateChanged(QuestActions* stage);
    void OnQuestUpdated(QuestActions* stage, QuestLogic* step);
    void OnWaitForClaim(const QuestData* quest);
    void OnClaimed(const QuestData* quest, ItemList items);
    void ClearNew();

    Ref<::QuestActionsOrder> order;
    bool isInitialized = false;
    bool isShown = false;
    bool isHiding = false;
};
