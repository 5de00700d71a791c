#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class Sprite;
class SpriteRenderer;

// Draws a thing that turns, such as a ship, by the picture that is nearest to its heading.
class HeadingPicture : public Component {
public:
    // Headings at even steps: the first looks along the world's z, the others follow clockwise from above.
    std::vector<const Sprite*> pictures;
    // Whose heading counts.
    Ref<SceneObject> turned;

    void Fields(FieldVisitor& fields) override;
    void UpdateLate() override;

private:
    Ref<SpriteRenderer> picture;
};
