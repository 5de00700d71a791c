#include "game/Scripts/GUI/UIEventManager.h"

#include <algorithm>

#include "sdk/Scripts/User/Player.h"

void UIEventManager::InitStatics() {
    Player::OnLoaded.Add(&UIEventManager::OnPlayerLoaded);
}

void UIEventManager::SetUIHidden(bool isHidden, const Object* object) {
    bool wasHidden = IsUIHidden();
    ObjectHandle blocker = object ? object->Handle() : ObjectHandle{};
    auto known = std::find(uiBlockers.begin(), uiBlockers.end(), blocker);
    if (isHidden && known == uiBlockers.end()) uiBlockers.push_back(blocker);
    if (!isHidden && known != uiBlockers.end()) uiBlockers.erase(known);
    if (IsUIHidden() != wasHidden) OnUIVisibilityChanged(wasHidden);
}

void UIEventManager::OnPlayerLoaded(Player*, bool) {
    if (!IsUIHidden()) return;
    uiBlockers.clear();
    OnUIVisibilityChanged(true);
}
