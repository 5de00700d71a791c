#pragma once

#include <string>

#include "sdk/Scripts/Plugins/PlatformService.h"

// Where players meet their friends. After a login it fills SocialManager::player and SocialManager::friends,
// and tells of it with SocialManager::OnFBLogin.
class SocialNetwork : public PlatformService<SocialNetwork> {
public:
    virtual ~SocialNetwork() = default;
    virtual void LogIn() = 0;
    virtual void LogOut() = 0;
    // Asks somebody new to come and play.
    virtual void AppRequest() = 0;
    // Asks a friend to come and play.
    virtual void FacebookPostFriendReminder(const std::string& userId) = 0;
    // Tells everybody.
    virtual void FacebookPostLevelUp(int level) = 0;
    // Empty when there is none.
    virtual std::string PhotoAddress(const std::string& userId) = 0;
};
