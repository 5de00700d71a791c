#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionShowQuestITem.h"

#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/UIActiveQuest.h"
#include "game/Scripts/GUI/UiActiveQuestButton.h"
#include "sdk/Examples/Database/Quests/QuestActionsOrder.h"
#include "sdk/Scripts/GUI/GUIList.h"

void TutorialActionShowQuestITem::Begin() {
    auto* quest = dynamic_cast<QuestActions*>(Root());
    GUIList* buttons = UIActiveQuest::instance() ? UIActiveQuest::instance()->QuestGuiList() : nullptr;
    if (quest && quest->Orders && buttons && buttons->count() > 0) {
        auto button = buttons->Cell<UiActiveQuestButton>(0);
        button->Init(quest->Orders, false);
        Owner->UITargets().emplace_back(button->GetObject());
        TargetsChanged();
    }
    Complete();
}
