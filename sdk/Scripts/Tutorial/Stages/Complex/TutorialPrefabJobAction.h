#pragma once

#include <functional>
#include <string>
#include <vector>

#include "sdk/Scripts/Entities/Components/ComponentJobQueueData.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"

class WindowBase;

// Leads the player through a job on the targets: tap a building, then do it in its window. Whoever closes the
// window or lets the recipe go elsewhere is told, and begins again. Targets that have done it already don't
// count.
class TutorialPrefabJobAction : public TutorialPrefab {
public:
    // With the group's name.
    inline static Static<Event<std::string>> TutorialJobActionFail;
    // Before all targets have done the job; with the number of the others.
    inline static Static<Event<std::string, int>> TutorialJobActionSuccess;

    // Whose recipe the player shall take.
    const ItemData* Item = nullptr;
    StringLocale TextTap;
    StringLocale TextAction;
    StringLocale TextFail;
    Ref<SceneObject> SpeakerObject;
    // Until a window is open nothing is forbidden.
    bool UnblockOpenPart = false;
    // Then the number below doesn't count.
    bool OneIsEnough = true;
    // How many targets must do the job; up to 0, all.
    int RequiredActions = -1;
    bool DoNotCloseWindow = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void OnBegin() override;
    void OnEnd() override;

    // The target has done the job.
    virtual bool CheckComplete(ComponentJobQueueData* queue) const = 0;
    // To what may end the job, which calls CheckConditions.
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    // Adds the stage that points at the building.
    virtual void ShowTapArrow();
    TutorialStage* AddCall(std::function<void()> call);
    // Ends the group when all targets are done.
    bool CheckConditions();

private:
    void AddStages();
    // No window for the targets is open.
    bool CheckFailed() const;
    static bool IsUsed(const WindowBase* window);
    bool IsRightTargeted(const WindowBase* window) const;
    void FilterTargets();
    void FollowAll();
    // Not by the player.
    void CloseWindows();

    void CheckWindow(WindowBase* window);
    void OnReciepeDragEnd(int item, bool isCancelled);
    void OnDestroyed(EntityBase* entity, bool isTownClosing);
    // False unless the job was being awaited.
    bool CheckWait();
    void Fail();
    void StartOver();
    // Until a window is open.
    void Unblock();

    std::vector<Ref<ComponentJobQueueData>> jobs;
    EntityList inTargets;
    int requiredTargetCount = 0;
    bool isClosing = false;
    // In which the job is awaited.
    Ref<TutorialStage> waitStage;
    Ref<TutorialStage> failStage;
    // Where the player is asked for the job, and where for the building.
    Ref<TutorialStage> repeatStageLater;
    Ref<TutorialStage> tapStage;
};
