#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "sdk/Scripts/Localization/StringLocale.h"
#include "sdk/Scripts/Tools/TypeSerialized.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

class WindowBase;

// Keeps windows closed until the root stops, or another such stage of it begins.
class TutorialActionBlockWindow : public TutorialAction {
public:
    std::vector<TypeSerialized> Types;
    // Tells the player why.
    StringLocale BlockText;

    void Fields(FieldVisitor& fields) override;
    static void InitStatics();

protected:
    void Begin() override;

private:
    static void OnTutorialEnd(ITutorialStageController* root);
    static bool CanOpen(WindowBase* window);

    // The oldest first; its text is the one that is shown.
    inline static Static<std::vector<Ref<TutorialActionBlockWindow>>> blockers;
};
