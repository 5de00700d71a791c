#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionBlockWindow.h"

#include "engine/base/Fields.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"

void TutorialActionBlockWindow::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("Types", Types)("BlockText", BlockText);
}

void TutorialActionBlockWindow::InitStatics() {
    WindowBase::CanOpenGlobal.Add(&CanOpen);
}

void TutorialActionBlockWindow::Begin() {
    OnTutorialEnd(Root());
    if (!Types.empty()) {
        WhenRootStops<&TutorialActionBlockWindow::OnTutorialEnd>();
        blockers.emplace_back(this);
    }
    Complete();
}

bool TutorialActionBlockWindow::CanOpen(WindowBase* window) {
    for (const Ref<TutorialActionBlockWindow>& blocker : blockers) {
        if (!blocker || !Extensions::Contains(blocker->Types, TypeSerialized(window->GetClass()))) continue;
        if (blocker->BlockText.IsAssigned()) SoaringText::Say(blocker->BlockText);
        return false;
    }
    return true;
}

void TutorialActionBlockWindow::OnTutorialEnd(ITutorialStageController* root) {
    std::erase_if(blockers, [root](const Ref<TutorialActionBlockWindow>& blocker) {
        return !blocker || blocker->Root() == root;
    });
}
