#pragma once

#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class QuestsInterface;

// Opens the window of the quest.
class QuestActionQuestWindow : public TutorialAction {
public:
    bool WaitForClose = true;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
    void End() override;

private:
    void OnUIClose() { Complete(); }

    Ref<QuestsInterface> UI;
};
