#include "game/Effects/foam/FoamController.h"

#include <cmath>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Effects/foam/Foam.h"

void FoamController::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("amplitude", amplitude)("speed", speed)("offset", offset)("myFoams", myFoams);
}

void FoamController::OnWake() {
    if (!myFoams.empty()) return;
    for (Foam* foam : GetObject()->GetComponentsInChildren<Foam>()) myFoams.emplace_back(foam);
}

void FoamController::UpdateWaves() {
    float move = amplitude * float(std::sin(Time::Now() * speed + offset)) - amplitude;
    bool toCoast = std::exchange(currenMove, move) <= move;
    for (const Ref<Foam>& foam : myFoams) {
        if (!foam->sprite || !foam->sprite->IsSeen()) continue;
        SceneObject* object = foam->GetObject();
        object->SetLocalPosition({0, toCoast ? move : 0.1f * move, 0});
        if (toCoast) {
            object->SetLocalScale({foam->Start_S_X() - 0.3f * move, 1 - 0.5f * move, 1});
        } else {
            object->SetLocalScale({object->LocalScale().x, 1 - move, 1});
        }
        foam->SetAlpha(move + 2 * amplitude);
    }
}
