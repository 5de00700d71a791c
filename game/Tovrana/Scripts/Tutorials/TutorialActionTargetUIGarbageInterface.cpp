#include "game/Tovrana/Scripts/Tutorials/TutorialActionTargetUIGarbageInterface.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Production/UIFeedBase.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"

void TutorialActionTargetUIGarbageInterface::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("DragItem", DragItem);
}

void TutorialActionTargetUIGarbageInterface::Begin() {
    if (Ref<UIFeedBase> window = UIFeedBase::CurrentFeedWindow) {
        SceneObject* cell = DragItem ? window->RecieptItems->getElement(0, false) : nullptr;
        if (cell) Owner->UITargets().emplace_back(cell);
        TargetsChanged();
    }
    Complete();
}
