#include "game/Scripts/GUI/SmallWidgets.h"

#include "engine/base/Fields.h"
#include "engine/base/Text.h"
#include "engine/base/Time.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/TweenColor.h"
#include "engine/scene/Scene.h"
#include "engine/view/Sprite.h"

void Rotator::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("RotationSpeed", RotationSpeed);
}
void Rotator::Update() {
    GetObject()->SetLocalRotation(GetObject()->LocalRotation() *
                                  Quaternion::Euler(0, 0, RotationSpeed * Time::Delta()));
}

void Rotator3D::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("RotationSpeed", RotationSpeed);
}
void Rotator3D::Update() {
    GetObject()->SetLocalRotation(GetObject()->LocalRotation() *
                                  Quaternion::Euler(RotationSpeed * Time::Delta()));
}

void TextToUpper::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("text", text);
}
void TextToUpper::Update() {
    if (!text) text = GetObject()->GetComponentInChildren<Label>();
    if (text) text->text = Text::Upper(text->text);
}

void SpriteToggle::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("activeSprite", activeSprite)("passiveSprite", passiveSprite)("image", image);
}

void SpriteToggle::SetActive(bool value) {
    isChecked = value;
    if (passiveSprite) {
        image->sprite = isChecked ? activeSprite : passiveSprite;
    } else {
        image->color = Color::White().WithAlpha(isChecked ? 1 : 0.5f);
    }
}

void PeopleTween::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("tweenColor", tweenColor);
}
void PeopleTween::OnWake() {
    if (!tweenColor) tweenColor = Tween::Of<TweenColor>(GetObject());
}

void WaterConfig::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields.Method("CheckWater", this, &WaterConfig::CheckWater)
        .Method("CheckRivers", this, &WaterConfig::CheckRivers);
    fields.Method("CheckStone", this, &WaterConfig::CheckStone)
        .Method("CheckLight", this, &WaterConfig::CheckLight);
}

void WaterConfig::Start() {
    waterObj = Scenes::FindAnywhere("Water");
    riversObj = Scenes::FindAnywhere("Rivers");
    stoneObj = Scenes::FindAnywhere("map_newRock4_1_kuskami3_2_export");
    lightObj = Scenes::FindAnywhere("Directional light");
}

namespace {
void Switch(SceneObject* object) {
    if (object) object->SetActive(!object->IsActive());
}
}  // namespace

void WaterConfig::CheckWater() {
    Switch(waterObj);
}
void WaterConfig::CheckRivers() {
    Switch(riversObj);
}
void WaterConfig::CheckStone() {
    Switch(stoneObj);
}
void WaterConfig::CheckLight() {
    Switch(lightObj);
}
