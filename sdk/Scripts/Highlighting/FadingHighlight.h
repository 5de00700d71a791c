#pragma once

#include <functional>

#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class TweenAlpha;

// A picture on the ground. What it marks next waits until it has faded from its old place.
class FadingHighlight : public Component {
public:
    void Fields(FieldVisitor& fields) override;
    void Start() override;

protected:
    // The step runs once the picture has gone; it calls Appear and Place.
    void FadeTo(std::function<void()> step);
    // Around a place, once the picture has gone from the one before.
    void ShowArea(const Vector3& position, Vector2 size);
    // Also what still waits to be shown.
    void FadeAway();
    void Appear(Vector2 size);
    void Place(const Vector3& position, float offset);

    virtual SceneObject* Picture() const = 0;
    // In cells.
    virtual void Resize(Vector2 size) = 0;

private:
    Routine ShowRoutine(std::function<void()> step);
    void FadeOut();

    // What is placed on the ground; the picture is below it.
    Ref<SceneObject> highlight;
    Ref<TweenAlpha> alphaTweener;
};
