#pragma once

#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class SpriteRenderer;

// Makes any object fly as a piece of debris. Whoever adds it sets it up.
class ObjectParticle : public Component {
public:
    // Seconds until the object has faded away; 0 or less leaves it where it lands.
    float Life = 0;
    // Degrees in a second, about its own axes.
    Vector3 AngleSpeed;
    // In the parent's space.
    Vector3 Speed;
    Vector3 Gravity;
    // Factors for the speed: in each frame, and at each bounce.
    Vector3 Drag{1, 1, 1};
    bool UseBounce = false;
    Vector3 BounseKoef{0.9f, -0.5f, 0.9f};
    float FloorLevel = 0;

    void OnWake() override;
    void Start() override;
    void Update() override;

private:
    bool Bounce();

    std::vector<Ref<SpriteRenderer>> Spr;
    // Seconds since it began.
    float Time = 0;
};
