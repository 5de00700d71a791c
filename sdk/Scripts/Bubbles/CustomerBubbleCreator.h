#pragma once

#include <string>

#include "sdk/Scripts/Quests/QuestInfo.h"

class BubbleGroup;
class EntityCutsceneMermaid;
class EntityNPC;
class SceneObject;

// Shows what the people of the town ask for, and that they are happy to have got it.
class CustomerBubbleCreator {
public:
    static void Init();

    // For good, or for two seconds. Nobody sees the wishes in a friend's town.
    static void ShowBubble(EntityNPC* character, SharedQuest quest, bool hide);
    static void ShowBubble(EntityCutsceneMermaid* giver, SharedQuest quest);
    // None without a wish or a node.
    static BubbleGroup* MakeBubble(const SharedQuest& quest, SceneObject* node, const std::string& name);
    static void OnSell(EntityNPC* character, SharedQuest quest);
    static void HideBubble(EntityNPC* character, SharedQuest quest);
};
