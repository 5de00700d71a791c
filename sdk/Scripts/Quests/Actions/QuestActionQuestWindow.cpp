#include "sdk/Scripts/Quests/Actions/QuestActionQuestWindow.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Game/GameCamera.h"

void QuestActionQuestWindow::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("WaitForClose", WaitForClose);
}

void QuestActionQuestWindow::Begin() {
    auto* quest = dynamic_cast<QuestActions*>(Root());
    if (!quest) {
        Log::Warning("Cannot open quest window from normal tutorial.");
        return Complete();
    }
    UI = GUIManager::GetWindow<QuestsInterface>();
    GameCamera::Allow(this, MapRestrictions::UI);
    QuestsInterface::Show(quest->Orders, false);
    // One that may not open never closes.
    if (!WaitForClose || !UI || !UI->IsOpened()) return Complete();
    UI->OnThisClosed.Add(this, &QuestActionQuestWindow::OnUIClose);
}

void QuestActionQuestWindow::End() {
    GameCamera::Disallow(this);
    if (UI) UI->OnThisClosed.Remove(this, &QuestActionQuestWindow::OnUIClose);
}
