#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionSelectQuestTask.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "game/Scripts/GUI/Windows/Progress/QuestLine.h"
#include "game/Scripts/GUI/Windows/Progress/QuestsInterface.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Quests/Steps/QuestLogic.h"

void TutorialActionSelectQuestTask::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("TaskType", TaskType)("TargetShowButton", TargetShowButton);
}

void TutorialActionSelectQuestTask::Begin() {
    auto* window = GUIManager::GetWindow<QuestsInterface>();
    const ClassInfo* type = TaskType;
    for (GUIItem* item : window&& type ? window->questItem->ActiveItems() : std::vector<GUIItem*>()) {
        auto* line = static_cast<QuestLine*>(item);
        const Ref<QuestLogic>& step = line->Objective->Owner;
        if (!step || !step->GetClass().IsA(*type)) continue;
        Owner->UITargets().emplace_back(TargetShowButton ? line->infoButton->GetObject() : line->GetObject());
    }
    TargetsChanged();
    Complete();
}
