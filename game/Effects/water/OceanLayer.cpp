#include "game/Effects/water/OceanLayer.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"

void OceanLayer::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("waveSpeed", waveSpeed);
}

void OceanLayer::Start() {
    renderer = GetComponent<MeshRenderer>();
    if (renderer->textureOffsets.empty()) renderer->textureOffsets.resize(1);
}

void OceanLayer::Update() {
    Vector2& offset = renderer->textureOffsets.front();
    offset.x = std::fmod(offset.x + waveSpeed.x * Time::Delta(), 1.0f);
    offset.y = std::fmod(offset.y + waveSpeed.y * Time::Delta(), 1.0f);
}
