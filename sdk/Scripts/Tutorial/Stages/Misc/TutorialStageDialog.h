#pragma once

#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class EntityBase;

// Says a sentence: in a bubble over who speaks, or in the window of texts. It stays until the next one takes
// its place or something closes it.
class TutorialStageDialog : public TutorialAction {
public:
    StringLocale Text;
    // The sentence has no button, and the stage doesn't wait.
    bool HideNextButton = false;
    UITutorialInterface::TutorialPosition Position = UITutorialInterface::TutorialPosition::OverHead;
    bool DoNotWait = false;
    bool CloseOnAnyClick = false;
    // A model: someone who looks like this speaks.
    Ref<SceneObject> SpeakerObject;

    void Fields(FieldVisitor& fields) override;
    int GetCost() const override { return Waits() ? 1 : 0; }
    std::string Autoname() const override;

protected:
    void Begin() override;
    void End() override;

private:
    bool Waits() const { return !HideNextButton && !DoNotWait; }
    void ShowOverHead(EntityBase* speaker);
    void ShowInWindow(EntityBase* speaker, UITutorialInterface::TutorialPosition position);
    // The sentence may outlive the stage, which may be played again then.
    void OnNext() {
        if (IsPlaying()) Complete();
    }
};
