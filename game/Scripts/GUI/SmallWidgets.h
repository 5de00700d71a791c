#pragma once

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/GUI/GUIItem.h"

class Image;
class Label;
class Sprite;
class TweenColor;

// Spins its object, in degrees a second.
class Rotator : public Component {
public:
    float RotationSpeed = 15;
    void Fields(FieldVisitor& fields) override;
    void Update() override;
};

class Rotator3D : public Component {
public:
    Vector3 RotationSpeed{0, 0, 15};
    void Fields(FieldVisitor& fields) override;
    void Update() override;
};

// Keeps a text in capitals.
class TextToUpper : public Component {
public:
    Ref<Label> text;
    void Fields(FieldVisitor& fields) override;
    void Update() override;
};

// Shows whether something is on. Without a picture for off it is dimmed.
class SpriteToggle : public GUIItem {
public:
    const Sprite* activeSprite = nullptr;
    const Sprite* passiveSprite = nullptr;
    Ref<Image> image;

    void Fields(FieldVisitor& fields) override;
    bool Active() const { return isChecked; }
    void SetActive(bool value);

private:
    bool isChecked = true;
};

// Gives its object a colour tween.
class PeopleTween : public Component {
public:
    Ref<TweenColor> tweenColor;
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
};

// Stands in scenes, does nothing.
class DeltaSizeSlider : public Component {};

// Switches parts of the scene off and on for trials.
class WaterConfig : public Component {
public:
    void Fields(FieldVisitor& fields) override;
    void Start() override;
    void CheckWater();
    void CheckRivers();
    void CheckStone();
    void CheckLight();

private:
    Ref<SceneObject> waterObj, riversObj, stoneObj, lightObj;
};
