#pragma once

#include <memory>

#include "engine/scene/Routine.h"
#include "game/Scripts/GUI/Cells/DragItemPrefab.h"

class Animator;
class EntityBase;
class ItemCraftData;

// A recipe that the player drags onto what makes it.
class ReceipeItem : public DragItemPrefab {
public:
    using DragItemPrefab::Init;
    using Recipe = std::shared_ptr<ItemCraftData>;

    // On recipes that are still locked, and on the others.
    Ref<SceneObject> lockImage;
    Ref<SceneObject> decor;
    Ref<Animator> sowItemAnim;
    // Of the icon in the player's hand; may be missing.
    Ref<Animator> sowItemDragAnim;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void Init(const Sprite* basket, const EntityBase* entity, const Recipe& recipe, bool active, int itemId,
              bool showHint);
    void ShowHint() override;
    void HideHint() override;
    void Discolor(bool isColored) override;
    void OnBeginDrag(PointerEvent& event) override;
    void CancelDrag() override;

protected:
    void Play(const char* state);

    Recipe receipeCraftData;

private:
    Routine WakeLater();
    void SetSpeed(float speed);
};
