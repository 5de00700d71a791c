#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/IEntityView.h"

class Sprite;
class SpriteRenderer;

// A building that looks like its icon. A building site shows what it will be.
class HouseView : public Component, public IEntityView {
public:
    Ref<SpriteRenderer> TargetImage;

    void Fields(FieldVisitor& fields) override;
    void Init(EntityBase* entity, const EntityData* row) override;
    void SetImage(const Sprite* sprite);
    void SetFlip(bool isFlipped);
};
