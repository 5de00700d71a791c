#include "game/Scripts/GUI/Windows/Shop/ShopButton.h"

#include "engine/interface/Button.h"
#include "engine/scene/SceneObject.h"

void ShopButton::OnWake() {
    current.TakeLatest(this);
    Button = GetComponent<::Button>();
}
