#include "game/Scripts/GUI/Windows/UIVoteInterface.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "game/Scripts/GUI/Windows/Progress/UISettingsInterface.h"
#include "sdk/Examples/Database/Quests/QuestActions.h"
#include "sdk/Scripts/Config/BundleManager.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/UITutorialInterface.h"
#include "sdk/Scripts/Tools/NativeTools.h"

void UIVoteInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("noButton", noButton)("voteButton", voteButton);
}

void UIVoteInterface::Show(std::function<void()> vote) {
    if (QuestActions::IsCutsceneActive()) return;
    if (auto* window = GUIManager::GetWindow<UIVoteInterface>()) window->LoadData(std::move(vote));
}

void UIVoteInterface::LoadData(std::function<void()> vote) {
    if (!IsOpened() && !Open()) return;
    onVote = std::move(vote);
}

void UIVoteInterface::OnOpen() {
    WindowBase::OnOpen();
    closeButton->onClick.Add(this, [this] { Close(); });
    noButton->onClick.Add(this, &UIVoteInterface::MakeReport);
    voteButton->onClick.Add(this, &UIVoteInterface::Vote);
    UITutorialInterface::onTutorialOpen.Add(this, &UIVoteInterface::OnTutorialOpen);
}

void UIVoteInterface::OnClose() {
    onVote = nullptr;
    UITutorialInterface::onTutorialOpen.Remove(this, &UIVoteInterface::OnTutorialOpen);
    for (const Ref<Button>& button : {closeButton, noButton, voteButton}) button->onClick.Clear();
    WindowBase::OnClose();
}

void UIVoteInterface::Vote() {
    auto vote = std::exchange(onVote, nullptr);
    Close();
    if (vote) vote();
    NativeTools::OpenURL(BundleManager::AppLink());
}

void UIVoteInterface::MakeReport() {
    Close();
    UISettingsInterface::Help();
}
