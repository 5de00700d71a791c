#include "game/christmas/TutorialActionSelectQuestTask.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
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
    const ClassInfo* type = TaskType;
    auto* window = type ? GUIManager::GetWindow<QuestsInterface>() : nullptr;
    if (!window) return Complete();
    for (GUIItem* item : window->questItem->ActiveItems()) {
        auto* line = dynamic_cast<QuestLine*>(item);
        bool isWanted = line && line->Objective && line->Objective->Owner &&
                        line->Objective->Owner->GetClass().IsA(*type);
        if (!isWanted) continue;
        Owner->UITargets().emplace_back(TargetShowButton ? line->infoButton->GetObject() : line->GetObject());
    }
    TargetsChanged();
    Complete();
}
