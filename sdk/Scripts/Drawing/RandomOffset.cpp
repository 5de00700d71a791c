#include "sdk/Scripts/Drawing/RandomOffset.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"

void RandomOffset::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("MaxOffset", MaxOffset);
}

void RandomOffset::OnWake() {
    auto draw = [](float most) { return Random::Range(-most, most); };
    float x = draw(MaxOffset.x), y = draw(MaxOffset.y), z = draw(MaxOffset.z);
    GetObject()->SetPosition(GetObject()->Position() + Vector3(x, y, z));
    Destroy(this);
}
