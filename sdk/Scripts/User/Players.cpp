#include "sdk/Scripts/User/Players.h"

#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/UIDialog.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Social/SocialNetwork.h"
#include "sdk/Scripts/User/Player.h"

namespace {

struct State {
    Ref<Players> instance;
    Ref<Player> player;
    // They leave when the next town begins to load.
    std::vector<Ref<Player>> playersToUnload;
    bool isLoading = false;
};

Static<State> state;

}  // namespace

Player* Players::ActiveOrLoading() {
    return state.player;
}

void Players::OnWake() {
    state.instance = this;
    state.player = Player::Current();
}

void Players::LoadFriend(const std::string& id, const std::string& name) {
    // Who left while a copy from the server is read would take it for the own town.
    if (state.isLoading || !Player::Current()->Loaded()) return;
    Player* guest = Player::Create();
    guest->GetObject()->name = name.empty() ? id : name;
    Switch(guest, id);
}

void Players::ReturnHome() {
    if (state.isLoading || state.player == Player::Current()) return;
    Player::Current()->Save();
    Player::Current()->SetPartsEnabled(true);
    Switch(Player::Current(), {});
}

void Players::Switch(Player* next, const std::string& userId) {
    state.playersToUnload.push_back(state.player);
    Player::OnBeforeLoad.Remove(&Players::OnBeforeLoad);
    Player::OnBeforeLoad.Add(&Players::OnBeforeLoad);
    state.player = next;
    state.isLoading = true;
    StartRoutine(state.instance, WaitForLoad(next->Load(userId, false)));
}

void Players::OnBeforeLoad(Player*, bool) {
    Player::OnBeforeLoad.Remove(&Players::OnBeforeLoad);
    Unload();
}

void Players::Unload() {
    std::vector<Ref<Player>> leaving = std::move(state.playersToUnload);
    state.playersToUnload.clear();
    for (const Ref<Player>& player : leaving) {
        if (!player) continue;
        player->SetPartsEnabled(false);
        if (!player->IsCurrent()) Destroy(player->GetObject());
    }
}

Routine Players::WaitForLoad(RoutineHandle loadingRoutine) {
    co_await loadingRoutine;
    state.isLoading = false;
    if (state.player && state.player->Loaded()) co_return;
    // The load has told the user that the own town can't be shown; trying again would never end.
    if (state.player == Player::Current()) co_return;
    UIDialog::Data answer = UIDialog::ButtonConfirm({});
    if (SocialNetwork::Get() && state.player) {
        answer = UIDialog::ButtonDefault(Language::Get("friend_remind"), [id = state.player->UserId()] {
            SocialNetwork::Get()->FacebookPostFriendReminder(id);
        });
    }
    UIDialog::ShowQueued(Language::Get("Error"), Language::Get("friend_missing"), {answer});
    std::erase_if(state.playersToUnload,
                  [](const Ref<Player>& player) { return player == Player::Current(); });
    state.playersToUnload.push_back(state.player);
    state.player = nullptr;
    ReturnHome();
}
