#include "game/Effects/foam/FoamLoadController.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/User/Player.h"

void FoamLoadController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("waves", waves);
}

void FoamLoadController::Update() {
    Ref<Player> player = Player::Current();
    if (!player || !player->Loaded()) return;
    for (const Ref<SceneObject>& wave : waves) wave->SetActive(true);
    Destroy(this);
}
