#pragma once

#include <string>
#include <vector>

#include "engine/base/Static.h"
#include "sdk/Scripts/BannerRouter/BannerRouterWindow.h"

class Button;
class UISuperFriendlyButton;

// A banner, and three steps that bring the player together with friends.
class UISuperFriendly : public BannerRouterWindow {
public:
    struct FbQuestParameter {
        // For whoever authors it.
        std::string Name;
        int Value = 0;
        void Fields(FieldVisitor& fields);
    };
    struct FbQuest {
        // Of its name, which may hold the parameters.
        std::string Tag;
        int gemReward = 0;
        std::vector<FbQuestParameter> Parameters;
        void Fields(FieldVisitor& fields);
    };

    // One for each button.
    std::vector<FbQuest> fbQuests;
    std::vector<Ref<UISuperFriendlyButton>> buttons;
    Ref<Button> CloseButton;
    Ref<Button> infoButton;
    Ref<SceneObject> infoHint;

    // How many steps are done.
    static int QuestStage() { return questStage; }
    static bool QuestDone() { return questStage > 2; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void FBButtonPressed(int step);
    // With its parameters filled in.
    std::string GetQuestName(int step) const;
    void SetHintVisible(bool isVisible);

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void Load();

    inline static Static<int> questStage;
};
