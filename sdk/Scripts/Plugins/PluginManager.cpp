#include "sdk/Scripts/Plugins/PluginManager.h"

#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/User/Player.h"

void PluginManager::OnWake() {
    SetChildrenActive(false);
    Player::OnAfterLoaded.Add(this, &PluginManager::OnAfterLoaded);
}

void PluginManager::OnAfterLoaded(Player*, bool) {
    Player::OnAfterLoaded.Remove(this, &PluginManager::OnAfterLoaded);
    SetChildrenActive(true);
}

void PluginManager::SetChildrenActive(bool areActive) {
    // A service may take itself away as it wakes.
    for (int i = GetObject()->ChildCount() - 1; i >= 0; --i) GetObject()->GetChild(i)->SetActive(areActive);
}
