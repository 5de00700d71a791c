#pragma once

#include <string>
#include <vector>

#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Social/SocialManager.h"

class Button;
class FriendsIcon;
class GUIList;
class Player;
class ScrollView;

// The player's friends, whose towns can be visited. Where no social network is connected, nothing offers to
// log in or to invite somebody.
class UIFriendsInterface : public WindowBase {
public:
    Ref<Button> closeButton;
    // Logs in.
    Ref<Button> facebookButton;
    // Invites new friends.
    Ref<Button> addButton;
    // Of FriendsIcons.
    Ref<GUIList> friendsList;
    Ref<ScrollView> scrollRect;
    // Shown while there are no friends.
    Ref<SceneObject> nobody;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    static void Show();
    // None for a stranger.
    FriendsIcon* GetFriend(const std::string& id) const;
    void ScrollToBegin();

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void Init();
    void OnLoaded(const std::vector<SocialManager::SharedData>&) { Init(); }
    void OnTownChanged(Player*) { Close(); }
    void LogIn();
};
