#include "game/Scripts/GUI/Windows/Friends/UIFriendsInterface.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/ScrollView.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Friends/FriendsIcon.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Social/SocialNetwork.h"
#include "sdk/Scripts/User/Player.h"

void UIFriendsInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("facebookButton", facebookButton)("addButton", addButton);
    fields("friendsList", friendsList)("scrollRect", scrollRect)("nobody", nobody);
}

void UIFriendsInterface::OnWake() {
    WindowBase::OnWake();
    closeButton->onClick.Add(this, [this] { Close(); });
    facebookButton->onClick.Add(this, &UIFriendsInterface::LogIn);
    addButton->onClick.Add(this, [] { SocialNetwork::Get()->AppRequest(); });
}

void UIFriendsInterface::Show() {
    GUIManager::OpenWindow<UIFriendsInterface>();
}

void UIFriendsInterface::OnOpen() {
    WindowBase::OnOpen();
    Player::OnActiveChanged.Add(this, &UIFriendsInterface::OnTownChanged);
    SocialManager::OnFriendsLoaded.Add(this, &UIFriendsInterface::OnLoaded);
    Init();
    ScrollToBegin();
}

void UIFriendsInterface::OnClose() {
    Player::OnActiveChanged.Remove(this, &UIFriendsInterface::OnTownChanged);
    SocialManager::OnFriendsLoaded.Remove(this, &UIFriendsInterface::OnLoaded);
    WindowBase::OnClose();
}

void UIFriendsInterface::Init() {
    const bool isConnected = SocialNetwork::Get(), isLoggedIn = SocialManager::facebookLoggedIn;
    facebookButton->GetObject()->SetActive(isConnected && !isLoggedIn);
    addButton->GetObject()->SetActive(isConnected && isLoggedIn);
    const std::vector<SocialManager::SharedData>& friends = SocialManager::friends;
    nobody->SetActive(friends.empty());
    friendsList->RefreshList(int(friends.size()));
    for (const SocialManager::SharedData& person : friends) GetFriend(person->id)->Init(person);
}

void UIFriendsInterface::LogIn() {
    SocialNetwork::Get()->LogIn();
    // It may be done already.
    Init();
}

FriendsIcon* UIFriendsInterface::GetFriend(const std::string& id) const {
    const std::vector<SocialManager::SharedData>& friends = SocialManager::friends;
    int place = int(std::ranges::find(friends, id, &SocialManager::SocialData::id) - friends.begin());
    bool isShown = place < int(friends.size()) && place < friendsList->count();
    return isShown ? dynamic_cast<FriendsIcon*>(friendsList->Item(place)) : nullptr;
}

void UIFriendsInterface::ScrollToBegin() {
    scrollRect->SetNormalizedPosition({0, 1});
}
