#pragma once

#include "game/Scripts/GUI/Cells/LoadItemPrefab.h"

class Animator;

// A wagon whose door closes over its load.
class TrainItemPrefab : public LoadItemPrefab {
public:
    using LoadItemPrefab::Init;

    Ref<Animator> doorAnimation;
    Ref<Image> loadItemImage;

    void Fields(FieldVisitor& fields) override;
    void Init(const std::shared_ptr<OtherQuestTask>& quest, std::function<void()> refresh) override;
    void SetLoadedItem(bool isLoaded) override;
    // The next load closes the door again.
    void ResetPrefab() { isLoaded = false; }

private:
    bool isLoaded = false;
};
