#include "game/Scripts/GUI/Windows/Roulette/LookDown.h"

#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/Roulette/UIRoulette.h"

void LookDown::UpdateLate() {
    if (UIRoulette::rolling) Apply(GetObject());
}

void LookDown::Apply(SceneObject* object) {
    object->SetRotation({});
}
