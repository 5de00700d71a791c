#pragma once

#include <map>

#include "sdk/Scripts/Bubbles/Bubble.h"

class EntityDrop;
class EntityView;
class Image;
class ItemData;
class Label;

// What a building makes, while it is being dragged.
class HouseHintBubble : public Bubble {
public:
    using Factors = std::map<const ItemData*, float>;

    Ref<Image> icon;
    Ref<Label> textProfit;
    Ref<Label> textBonus;

    void Fields(FieldVisitor& fields) override;
    // Shows nothing for a building that makes nothing.
    void Set(EntityView* view);
    // Without factors there is no bonus.
    void SetHouseInfo(const EntityDrop& drop, const Factors* factors);

private:
    // The building came into another cell.
    void instance_onDragCellProgress();
    void Hide();
    void OnDragEnd();
    void StopListening();
    bool ShowRecipe();

    Ref<EntityView> entityView;
};
