#include "game/Effects/water/ScrollingUVs.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"

void ScrollingUVs::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("materialIndex", materialIndex)("uvAnimationRate", uvAnimationRate);
}

void ScrollingUVs::OnWake() {
    renderer = GetComponent<MeshRenderer>();
    auto& offsets = renderer->textureOffsets;
    offsets.resize(std::max(offsets.size(), std::size_t(materialIndex) + 1));
}

void ScrollingUVs::UpdateLate() {
    if (!renderer->IsSeen()) return;
    uvOffset = uvOffset + uvAnimationRate * Time::Delta();
    if (uvOffset.x > 1) uvOffset.x -= 2;
    if (uvOffset.y > 1) uvOffset.y -= 2;
    renderer->textureOffsets[std::size_t(materialIndex)] = uvOffset;
}
