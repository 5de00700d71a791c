#pragma once

#include <memory>

#include "game/Scripts/GUI/BuyItemPrefab.h"

class OtherQuestTask;

// Goods of a vehicle's order, with a button that loads them and one that buys what is missing.
class LoadItemPrefab : public BuyItemPrefab {
public:
    using BuyItemPrefab::Init;

    Ref<Button> loadItemButton;

    void Fields(FieldVisitor& fields) override;
    virtual void Init(const std::shared_ptr<OtherQuestTask>& quest, std::function<void()> refresh);
    void CheckEnough() override;
    virtual void SetLoadedItem(bool isLoaded);
    virtual void LoadItemClick();
    virtual void BuyItemClick();

protected:
    std::shared_ptr<OtherQuestTask> myQuest;
};
