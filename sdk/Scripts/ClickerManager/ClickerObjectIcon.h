#pragma once

#include "sdk/Scripts/ClickerManager/ClickerObject.h"

class SpriteRenderer;

// Shows the picture of its kind.
class ClickerObjectIcon : public ClickerObject {
public:
    Ref<SpriteRenderer> image;

    void Fields(FieldVisitor& fields) override;
    void OnInit() override;
    void OnCollected() override;
    void Reset() override;
};
