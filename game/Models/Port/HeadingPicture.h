#pragma once

#include <vector>

#include "engine/scene/Component.h"

class SceneObject;
class Sprite;
class SpriteRenderer;

// Draws a vehicle that turns by the picture that is nearest to its heading.
class HeadingPicture : public Component {
public:
    // Headings at even steps: the first looks along the world's z, the others follow clockwise from above.
    std::vector<const Sprite*> pictures;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void UpdateLate() override;

private:
    Ref<SceneObject> vehicle;
    Ref<SpriteRenderer> picture;
};
