#pragma once

#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/Enumerations.h"

class Button;
class EntityChristmasTree;
class EntityView;
class Player;
class ResourceIndicator;
class UIValueSlider;

// Shows for a moment how full of joy the Christmas tree is, whenever that changes. A tap leads to the tree.
class UIChristmasTreeIndicator : public WindowBase {
public:
    Ref<Button> MainButton;
    // What is gained flies there.
    Ref<ResourceIndicator> Indicator;
    Ref<UIValueSlider> Slider;
    int JoyItemId = 0;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

private:
    void FindTree(EntityView* view, bool visible);
    void OnTreeDestroyed(bool isClearing);
    void UpdateSlider();
    void ItemsChanged(Player* player, int id, int change, StatisticTag);
    void OnClick();

    // None until the player has one.
    Ref<EntityChristmasTree> tree;
    RoutineHandle closing;
};
