#pragma once

#include <string>

#include "engine/interface/PointerEvents.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"

// Shows how full a storage is. Its panel slides out while things arrive.
class StorageIndicator : public ResourceIndicator, public IPointerClick {
public:
    // None shows the first storage.
    std::string StorageTag;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Init(const std::string& tag);

    void AnimationStart() override;
    void AnimationEnd() override;
    void SetValue(int newValue) override;
    void SetTargetValue(int newTarget, int steps) override;
    void Pulse() override;
    void FinalPulse() override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void ColorTweenerOnFinished() override;

private:
    void OnLoaded(Player* player, bool firstLoad);
    void OnStorage(PlayerItems::Storage* storage, MapObject* mapObject);
    Routine CloseLater();

    PlayerItems::Storage* TargetStorage() const;
    bool isLoaded = false;
};
