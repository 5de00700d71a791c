#include "game/Models/BuildTent/Balloons/BallooonsController.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/Models/BuildTent/Balloons/BalloonController.h"
#include "sdk/Scripts/Other/ObjectParticle.h"

void BallooonsController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Balloons", Balloons);
}

void BallooonsController::PlayDestroy(TentGenerator* owner) {
    GetObject()->AddComponent<ObjectParticle>()->Life = 3;
    for (const Ref<BalloonController>& balloon : Balloons) {
        balloon->GetObject()->SetParent(nullptr);
        balloon->PlayDestroy(owner);
    }
}
