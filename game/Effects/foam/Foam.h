#pragma once

#include "engine/scene/Component.h"

class SpriteRenderer;

// A piece of foam along the coast.
class Foam : public Component {
public:
    Ref<SpriteRenderer> sprite;

    void Start() override;
    // As it was authored.
    float Start_P_Y() const { return start_pos_y; }
    float Start_S_Y() const { return start_scale_y; }
    float Start_S_X() const { return start_scale_x; }
    void SetAlpha(float value);

private:
    float start_pos_y = 0;
    float start_scale_y = 1;
    float start_scale_x = 1;
};
