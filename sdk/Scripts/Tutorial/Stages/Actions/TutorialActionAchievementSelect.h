#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class Achievement;
class PooledScrollPanelItem;
class UIAchievementInterface;

// Waits for an achievement and points at its reward in the open window, as long as the window is open.
class TutorialActionAchievementSelect : public TutorialAction {
protected:
    void Begin() override;
    void End() override;

private:
    void CheckForDone();
    // A row that scrolls away takes its pointer with it.
    void CheckVisible(PooledScrollPanelItem*);
    void OnOwnerStop(ITutorialStageController* owner);
    void OnOwnerEnd();
    void Deselect();

    const Achievement* achievement = nullptr;
    Ref<UIAchievementInterface> wnd;
    Ref<SceneObject> selectedButton;
};
