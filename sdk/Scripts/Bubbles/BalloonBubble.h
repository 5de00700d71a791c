#pragma once

#include <vector>

#include "engine/scene/Routine.h"
#include "sdk/Scripts/Bubbles/Bubble.h"

class Sprite;
class SpriteRenderer;

// Rises without end, in one of three colours.
class BalloonBubble : public Bubble {
public:
    std::vector<const Sprite*> sprite = std::vector<const Sprite*>(3);
    Ref<SpriteRenderer> image;

    void Fields(FieldVisitor& fields) override;
    // Another colour, and up again from the start.
    void Reset();
    // The picture stays where it is.
    void StopBaloon();

private:
    Routine MoveUp();

    RoutineHandle rise;
};
