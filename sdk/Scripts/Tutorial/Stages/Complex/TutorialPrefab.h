#pragma once

#include <optional>
#include <string>
#include <vector>

#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialBranch.h"

class StringLocale;

// A group of stages that play one after another. Derived classes build further ones as it begins; these live
// for one run.
class TutorialPrefab : public TutorialBranch<TutorialStage> {
public:
    // Whether the group is over with its last stage, asks again, or waits for TryContinue.
    enum class StateRes { Continue, Repeat, Stop };

    // Without a text the window of texts closes.
    TutorialAction* AddDialog(const StringLocale& text, bool hideNextButton,
                              UITutorialInterface::TutorialPosition position, bool doNotWait,
                              SceneObject* speaker = nullptr);
    // A stage that is over when somebody completes it or jumps past it.
    TutorialAction* AddPause();
    // Names the group in statistics.
    std::string instanceName();

    int GetCost() const override;
    TutorialStage* currentStage() const override;
    void StateChange(TutorialStage* newStage) override;
    void TryContinue() override;

protected:
    void Begin() override;
    void End() override;

    // Whether a group without stages is over at once.
    virtual bool ContinueOnEmpty() const { return true; }
    virtual void OnBegin() {}
    virtual void OnEnd() {}
    virtual StateRes OnStageChangedLast() { return StateRes::Continue; }
    // With the stage that has ended.
    virtual void OnStageChanged(TutorialStage*) {}

    // A sentence without a button: over the head of who speaks, or at the edge of the screen when nobody
    // does or a window is in the way. An empty one isn't said.
    void ShowMessage(const StringLocale& text, UITutorialInterface::TutorialPosition position,
                     SceneObject* speaker);
    // Takes away what ShowMessage said.
    void HideMessage();

    // Which stage OnStageChangedLast lets follow.
    void SetCurrentStage(TutorialStage* stage);

private:
    void EndStage();
    void RemoveAddedStages();

    // Below 0 it hasn't begun its first stage, or is over.
    int stageIndex = -1;
    bool paused = false;
    // As authored; only while the group plays.
    std::optional<std::vector<Ref<TutorialStage>>> sourceStages;
};
