#pragma once

#include "game/Scripts/GUI/Windows/Production/SowOrHarwestInterface.h"

// All animals of a yard: food for the hungry ones, a basket for what the others have made, and how long the
// rest still take.
class UIFeedAnimalInterface : public SowOrHarwestInterface {
public:
    // A lesson hides the basket until all are done.
    bool SpeedUpAllBeforeCollect = false;

protected:
    void SetTargets(EntityBase* entity) override;
    void SetUIInfo(FeedUIResult& result) override;
    void InitReciept(const Recipes& recipes) override;
    void InitBasket(const Sprite* sprite) override;
    void UpdateUI(bool noClose) override;
    // Animals cover each other.
    bool UseMultiraycast() const override { return true; }
    void ReciepeDragEnd(int id, bool isCanceled) override;
    void OnProduceBegin(ComponentJobQueueData* queue, SharedJob job) override;
    void OnProduceEnd(ComponentJobQueueData* queue, SharedJob job) override;

private:
    void Refresh();

    bool basketActive = true;
    bool foodActive = true;
};
