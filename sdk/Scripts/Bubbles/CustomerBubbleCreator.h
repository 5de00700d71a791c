#pragma once

#include <string>

#include "sdk/Scripts/Items/Item.h"

class BubbleGroup;
class EntityBase;
class SceneObject;

// Shows what the people of the town ask for, and that they are happy to have got it.
class CustomerBubbleCreator {
public:
    static void Init();

    // For good, or for two seconds. Nobody sees the wishes in a friend's town.
    static void ShowBubble(EntityBase* character, const SharedItem& wish, bool hide);
    // None without a wish or a node.
    static BubbleGroup* MakeBubble(const SharedItem& wish, SceneObject* node, const std::string& name);
    static void OnSell(EntityBase* character);
    static void HideBubble(EntityBase* character);
};
