#include "game/Scripts/GUI/Windows/Progress/UILevelUpInterface.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/interface/Toggle.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Cells/NewItemsPrefab.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Social/SocialManager.h"
#include "sdk/Scripts/Social/SocialNetwork.h"
#include "sdk/Scripts/User/Player.h"
#include "sdk/Scripts/User/PlayerExperience.h"

namespace {
// The first levels come too fast to tell of them.
constexpr int lastUnshared = 3;
}  // namespace

void UILevelUpInterface::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("newItemPanel", newItemPanel)("newItemTitle", newItemTitle)("levelText", levelText);
    fields("rewardItems", rewardItems);
    fields("rewardButton", rewardButton)("fbButton", fbButton)("checkBoxButton", checkBoxButton);
}

void UILevelUpInterface::OnWake() {
    WindowBase::OnWake();
    rewardButton->onClick.Add(this, [this] { Close(); });
    fbButton->onClick.Add(this, [this] {
        SocialNetwork::Get()->LogIn();
        AdjustFacebookButton();
    });
}

// Also while a lesson holds the rest of the interface.
void UILevelUpInterface::OnEnabled() {
    WindowBase::OnEnabled();
    GameCamera::Allow(this, MapRestrictions::None, {}, {GetObject()});
}

void UILevelUpInterface::OnDisabled() {
    WindowBase::OnDisabled();
    GameCamera::Disallow(this);
}

void UILevelUpInterface::OnOpen() {
    WindowBase::OnOpen();
    Init();
}

// Several levels may have been reached at once.
void UILevelUpInterface::Init() {
    levelText->text = std::to_string(Player::Current()->level());
    rewardItems->Clear();
    int cell = 0;
    for (const SharedItem& item : PlayerExperience::WaitingReward()) {
        if (item->Count <= 0) continue;
        auto shown = rewardItems->Cell<ItemPrefab>(cell++);
        shown->Init(item->id(), "x" + std::to_string(item->Count));
    }
    ShowNews();
    AdjustFacebookButton();
}

void UILevelUpInterface::ShowNews() {
    newItemPanel->Clear();
    int cell = 0;
    auto next = [this, &cell] { return newItemPanel->Cell<NewItemsPrefab>(cell++); };
    const EntityDatabase::NewsReport news = Extensions::GetLevelupNews(Player::Current());
    for (const EntityData* row : news.NewEntities) next()->InitEntity(row->id);
    for (const EntityData* row : news.Unlocked) {
        if (row->icon) next()->InitEntity(row->id);
    }
    for (const ItemData* item : news.NewReceipes) {
        if (item->Category >= ItemCategory::Tool) next()->InitItem(item->id);
    }
    for (const auto& risen : news.IncreasedCapacity) next()->Init(risen.Entity->id, risen.Count);
    if (newItemTitle) newItemTitle->SetActive(cell > 0);
}

// ---- Friends ----

void UILevelUpInterface::AdjustFacebookButton() {
    const bool isOffered = SocialNetwork::Get() && Player::FBAvailible();
    const bool isLoggedIn = SocialManager::facebookLoggedIn;
    fbButton->GetObject()->SetActive(isOffered && !isLoggedIn);
    checkBoxButton->GetObject()->SetActive(isOffered && isLoggedIn);
    checkBoxButton->SetOn(isOffered && isLoggedIn);
}

void UILevelUpInterface::ShareWithFriend() {
    int level = Player::Current()->level();
    if (level > lastUnshared && checkBoxButton->IsOn()) SocialNetwork::Get()->FacebookPostLevelUp(level);
}

void UILevelUpInterface::OnClose() {
    PlayerExperience::TakeReward();
    ShareWithFriend();
    WindowBase::OnClose();
}
