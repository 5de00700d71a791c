#include "game/Temp/ParticlesTest.h"

#include <utility>

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/HUD.h"

void ParticlesTest::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("id", id)("amount", amount);
}

void ParticlesTest::Update() {
    bool isInTown = Keys::WasPressed("4");
    if (!isInTown && !Keys::WasPressed("3")) return;
    int before = std::exchange(total, total + amount);
    Vector3 place = GetObject()->Position();
    if (isInTown) {
        HUD::instance()->SetupResourceParticlesToWorldPoint(id, place, before, total);
    } else {
        HUD::instance()->SetupResourceParticles(id, place, before, total);
    }
}
