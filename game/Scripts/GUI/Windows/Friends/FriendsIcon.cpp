#include "game/Scripts/GUI/Windows/Friends/FriendsIcon.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/view/Material.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Tovrana/FriendReward.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/Players.h"

namespace {
constexpr std::size_t longestName = 16;
}

void FriendsIcon::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("name", name)("image", image)("inviteButton", inviteButton)("modeSwitcher", modeSwitcher);
}

void FriendsIcon::OnWake() {
    inviteButton->onClick.Add(this, &FriendsIcon::Visit);
}

void FriendsIcon::Init(const SocialManager::SharedData& person) {
    myFriend = person;
    image->texture = SocialManager::LoadIcon(*person);
    SetName();
    RefreshStatus();
}

// Long names are cut to the first one.
void FriendsIcon::SetName() {
    const std::string& whole = myFriend->name;
    bool isLong = Text::ToUtf16(whole).size() > longestName;
    name->text = isLong ? whole.substr(0, whole.find(' ')) : whole;
}

void FriendsIcon::RefreshStatus() {
    SaveStatus status = myFriend->Status();
    Player* coming = Players::ActiveOrLoading();
    bool isComing = coming && !coming->Loaded() && coming->UserId() == myFriend->id;
    bool isHere = status == SaveStatus::Available && !isComing;
    image->material = Materials::Get(isHere ? MaterialType::UINormal : MaterialType::Grayscale);
    Badge badge = Nothing;
    if (isComing || status == SaveStatus::WaitingForResponse) {
        badge = Loading;
    } else if (Player::Current()->GetComponent<FriendReward>()->CanCollectReward(myFriend->id)) {
        badge = RewardWaits;
    }
    modeSwitcher->SetMode(badge);
}

void FriendsIcon::Visit() {
    SaveStatus status = myFriend->Status();
    if (status == SaveStatus::Available) {
        Players::LoadFriend(myFriend->id, myFriend->name);
    } else {
        myFriend->OnServerResponse.Remove(this, &FriendsIcon::CheckResponse);
        myFriend->OnServerResponse.Add(this, &FriendsIcon::CheckResponse);
        if (status == SaveStatus::Unavailable) SocialManager::DownLoadProfile(*myFriend);
        if (status == SaveStatus::WaitingForResponse) SoaringText::Say(Language::Get("friendLoading"));
    }
    RefreshStatus();
}

// Whatever came: the visit says what is wrong.
void FriendsIcon::CheckResponse(SocialManager::SocialData* person, SaveStatus) {
    person->OnServerResponse.Remove(this, &FriendsIcon::CheckResponse);
    RefreshStatus();
    Players::LoadFriend(person->id, person->name);
}
