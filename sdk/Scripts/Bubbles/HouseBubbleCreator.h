#pragma once

class EntityPlant;
class EntityProducer;

// Shows over buildings and plants what is ready, and that a building has nothing to do. Only in the player's
// own town.
class HouseBubbleCreator {
public:
    static void Init();

    static void ShowBubble(EntityProducer* producer);
    static void ShowBubble(EntityPlant* plant);
    // Nothing to do: the bubble for it comes a second later, unless work begins before.
    static void OnIdle(EntityProducer* producer);
    static void ChangeBubble(EntityProducer* producer);
    // Work has begun, or products were taken.
    static void OnStart(EntityProducer* producer);
    static void OnBonusEnd(EntityProducer* producer);
    static void EntityPlant_OnCollect(EntityPlant* plant);
    static void ShowShine(EntityProducer* producer);
};
