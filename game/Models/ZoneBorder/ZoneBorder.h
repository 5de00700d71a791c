#pragma once

#include "engine/scene/Component.h"

// Decoration that lies elsewhere in the scene, but is seen only while this object is.
class ZoneBorder : public Component {
public:
    Ref<SceneObject> trans;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;
};
