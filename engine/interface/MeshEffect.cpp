#include "engine/interface/MeshEffect.h"

#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"

void MeshEffect::OnEnabled() {
    if (auto image = GetComponent<Image>()) image->shape = this;
}

void MeshEffect::OnDisabled() {
    auto image = GetComponent<Image>();
    if (image && image->shape == this) image->shape = nullptr;
}
