#include "sdk/Scripts/User/Players.h"

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/User/Player.h"

namespace {

struct State {
    Ref<Players> instance;
    Ref<Player> player;
    std::vector<Ref<Player>> playersToUnload;
    bool isLoading = false;
};

State state;

}  // namespace

Player* Players::ActiveOrLoading() { return state.player; }

void Players::Awake() {
    state.instance = this;
    state.player = Player::Current();
}

void Players::LoadFriend(const std::string& id, const std::string& name) {
    if (state.isLoading) return;
    Player::Current()->Save();
    state.playersToUnload.push_back(state.player);
    Player* guest = Player::Create();
    guest->GetObject()->name = name.empty() ? id : name;
    BeginSwitch(guest, id);
}

void Players::ReturnHome() {
    if (state.isLoading || state.player == Player::Current()) return;
    Player::Current()->Save();
    state.playersToUnload.push_back(state.player);
    Player::Current()->SetPartsEnabled(true);
    BeginSwitch(Player::Current(), {});
}

void Players::BeginSwitch(Player* to, const std::string& userId) {
    Player::OnBeforeLoad.Remove(&Players::OnBeforeLoad);
    Player::OnBeforeLoad.Add(&Players::OnBeforeLoad);
    state.player = to;
    state.isLoading = true;
    StartRoutine(state.instance, WaitForLoad(to->Load(userId, false)));
}

void Players::OnBeforeLoad(Player*, bool) {
    Player::OnBeforeLoad.Remove(&Players::OnBeforeLoad);
    Unload();
}

void Players::Unload() {
    std::vector<Ref<Player>> leaving = std::move(state.playersToUnload);
    state.playersToUnload.clear();
    for (const Ref<Player>& player : leaving) {
        if (!player || player == state.player) continue;
        player->SetPartsEnabled(false);
        if (!player->IsCurrent()) Destroy(player->GetObject());
    }
}

Routine Players::WaitForLoad(RoutineHandle loading) {
    co_await loading;
    state.isLoading = false;
    if (!state.player || state.player->Loaded()) co_return;
    // The own town has shown its load-error dialog; there is nowhere else to go.
    if (state.player->IsCurrent()) co_return;
    Pending("UIDialog::Show friend_missing");
    std::erase_if(state.playersToUnload, [](const Ref<Player>& player) { return player == Player::Current(); });
    state.playersToUnload.push_back(state.player);
    state.player = nullptr;
    ReturnHome();
}

void Players::InitStatics() { state = {}; }
