#pragma once

#include "engine/base/Ref.h"
#include "sdk/Scripts/GUI/GUIItem.h"
#include "sdk/Scripts/Social/SocialManager.h"

class Button;
class EntityModeSwitcher;
class Image;
class Label;

// A friend in the friends' window. A tap leads to the friend's town.
class FriendsIcon : public GUIItem {
public:
    // What the badge says, by its mode.
    enum Badge { Nothing, RewardWaits, Loading };

    Ref<Label> name;
    // Shows the sprite while there is no photo.
    Ref<Image> image;
    Ref<Button> inviteButton;
    Ref<EntityModeSwitcher> modeSwitcher;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(const SocialManager::SharedData& person);

private:
    void SetName();
    void RefreshStatus();
    void Visit();
    void CheckResponse(SocialManager::SocialData* person, SaveStatus status);

    SocialManager::SharedData myFriend;
};
