#pragma once

#include <string>
#include <vector>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"

class Animator;
class LineRenderer;

// Plays the animation whose number an animated value gives.
class PlayAnimState : public Component {
public:
    Ref<Animator> Anim;
    std::vector<std::string> Animations;
    float CurrentClipIndex = -1;
    void Fields(FieldVisitor& fields) override;
    void Update() override;

private:
    int previousClip = -1;
};

// Moves its object a little, once.
class RandomOffset : public Component {
public:
    Vector3 MaxOffset;
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
};

// A tool for authors: moves its object along the view, which changes what it covers but not where it is seen.
class DepthOffset : public Component {
public:
    float Value = 1;
    void Fields(FieldVisitor& fields) override;
    void Apply();
};

// Draws a line to a target.
class TargetLineRenderer : public Component {
public:
    Ref<SceneObject> Target;
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Update() override;

private:
    Ref<LineRenderer> rnd;
};
