#pragma once

#include "engine/base/Quaternion.h"
#include "engine/scene/Component.h"

class Camera;

// Turns its object to the camera whenever it is enabled or gets another parent.
class Billboard : public Component {
public:
    bool Flip = false;
    // Mirrors by the scale instead of turning round.
    bool FlipWithScale = false;
    // Mirrored or not by the object's place, always the same there.
    bool FlipRandom = false;

    // Without a camera the main one counts.
    static void ApplyBillboardRotation(SceneObject* object, const Camera* camera, bool flip,
                                       bool flipWithScale, bool nullifyZ);
    static void ApplyBillboardRotation(SceneObject* object, const Quaternion& rotation, bool flip,
                                       bool flipWithScale);

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void Update() override;
    void OnDisabled() override;
    void Rotate(const Camera* camera);
    bool GetFlipped() const;

private:
    Ref<SceneObject> parent;
};
