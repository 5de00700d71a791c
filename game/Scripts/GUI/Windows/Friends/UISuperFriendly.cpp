#include "game/Scripts/GUI/Windows/Friends/UISuperFriendly.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Friends/UISuperFriendlyButton.h"
#include "sdk/Scripts/BannerRouter/BannerButton.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Social/SocialNetwork.h"
#include "sdk/Scripts/Tools/JSONHelper.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerData.h"

void UISuperFriendly::FbQuestParameter::Fields(FieldVisitor& fields) {
    fields("Name", Name)("Value", Value);
}

void UISuperFriendly::FbQuest::Fields(FieldVisitor& fields) {
    fields("Tag", Tag)("gemReward", gemReward)("Parameters", Parameters);
}

void UISuperFriendly::Fields(FieldVisitor& fields) {
    BannerRouterWindow::Fields(fields);
    fields("fbQuests", fbQuests)("buttons", buttons)("CloseButton", CloseButton);
    fields("infoButton", infoButton)("infoHint", infoHint);
}

void UISuperFriendly::OnWake() {
    BannerRouterWindow::OnWake();
    CloseButton->onClick.Add(this, [this] { Close(); });
    infoButton->onClick.Add(this, [this] { SetHintVisible(!infoHint->IsActive()); });
    for (const Ref<UISuperFriendlyButton>& step : buttons) {
        step->button->onClick.Add(this, [this, number = step->FBType] { FBButtonPressed(number); });
    }
    PlayerData::SerializationSubscribe<JsonObject>(
        "fbquest",
        [](Player*) {
            return JsonObject{{"questStage", int(questStage)}};
        },
        [](Player* player, const JsonObject& data) {
            // A friend's progress is his own.
            if (player->IsCurrent()) questStage = JSONHelper::Get(data, "questStage", 0);
        });
}

void UISuperFriendly::OnOpen() {
    Load();
    UpdateBanners(false);
    bannerButton->GetObject()->SetActive(myFile);
    BannerRouterWindow::OnOpen();
}

void UISuperFriendly::OnClose() {
    SetHintVisible(false);
    BannerRouterWindow::OnClose();
}

void UISuperFriendly::SetHintVisible(bool isVisible) {
    infoHint->SetActive(isVisible);
}

// ---- The steps ----

void UISuperFriendly::Load() {
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        int step = buttons[i]->FBType;
        buttons[i]->Init(GetQuestName(int(i) + 1), fbQuests.at(i).gemReward, questStage >= step);
    }
}

std::string UISuperFriendly::GetQuestName(int step) const {
    const FbQuest& quest = fbQuests.at(std::size_t(step - 1));
    std::vector<std::string> values;
    for (const FbQuestParameter& parameter : quest.Parameters)
        values.push_back(std::to_string(parameter.Value));
    return Language::Get(quest.Tag, values);
}

void UISuperFriendly::FBButtonPressed(int step) {
    if (step != questStage + 1 || (step == 1 && !SocialManager::facebookLoggedIn)) return;
    // The last one is never done: there are always friends to play with.
    if (step == 3) return Close();
    SocialNetwork* network = SocialNetwork::Get();
    if (step == 2 && network) network->AppRequest();
    questStage = step;
    Load();
}
