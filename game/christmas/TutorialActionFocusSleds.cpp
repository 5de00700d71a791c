#include "game/christmas/TutorialActionFocusSleds.h"

#include "engine/scene/SceneObject.h"
#include "game/Scripts/Town/Vehicles/Vehicle.h"
#include "game/christmas/EntitySleds.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/User/Player.h"

void TutorialActionFocusSleds::Begin() {
    if (Ref<EntitySleds> sleds = Player::Active()->Entities->GetEntity<EntitySleds>()) {
        sleds->ViewObjectCreate();
        if (sleds->Vehicle) {
            SceneObject* sleigh = sleds->Vehicle->GetObject();
            Owner->UITargets().emplace_back(sleigh);
            TargetsChanged();
            GameCamera::instance()->Follow(sleigh);
        }
    }
    Complete();
}
