#pragma once

#include "engine/base/Vector3.h"
#include "sdk/Scripts/Bubbles/TextBubble.h"

class Image;
class Sprite;

// An item with a number beside or below it, for as long as something is being dragged.
class ItemBubble : public TextBubble {
public:
    Ref<Image> icon;
    // Holds icon and text.
    Ref<SceneObject> panesTransform;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnDisabled() override;

    using TextBubble::Set;
    // A bonus, for as long as a building is dragged.
    void Set(float bonus, const Sprite* sprite);
    // An amount, for as long as a recipe is dragged.
    void SetReciept(int count, const Sprite* sprite);

private:
    void OnDragEnd();
    void OnReciepeDragEnd(int recipe, bool isCancelled);
    void StopListening();
    void Show(const Sprite* sprite, const Vector3& place);
};
