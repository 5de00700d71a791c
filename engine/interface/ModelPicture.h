#pragma once

#include <vector>

#include "engine/interface/Graphic.h"

class SpriteRenderer;

// Shows what stands below its object, which is made for the world, as a part of the interface: its sprites,
// seen from the front.
class ModelPicture : public Graphic {
public:
    // Its rectangle grows with the scale, far beyond what is seen.
    ModelPicture() { catchesPointer = false; }
    // Scales and moves its object so that all that is shown stands in the middle of the parent, on its lower
    // edge.
    void FitInto(Vector2 room);
    void Draw(const WidgetBrush& brush) override;

private:
    std::vector<SpriteRenderer*> Sprites() const;
};
