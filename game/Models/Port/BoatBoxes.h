#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/StationRequest.h"
#include "sdk/Scripts/Game/IClickable.h"

class Animator;
class BoatBubble;
class EntityPort;
class SpriteRenderer;

// A crate on the port's desk: a tap fills it with what its request asks for.
class BoatBoxes : public Component, public IClickable {
public:
    Ref<BoatBubble> bubble;
    Ref<SpriteRenderer> rewardImage;
    // Knows IsVisible, IsLoaded and GotReward.
    Ref<Animator> MyAnimator;
    Ref<EntityPort> Owner;
    // None while the crate has nothing to show.
    SharedRequest TargetRequest;
    std::function<void(const SharedRequest&)> OnComplete;

    void Fields(FieldVisitor& fields) override;
    // Shows the request as it is.
    void Init(const SharedRequest& request);
    void Load();
    void Hide();
    void Pay();
    void OnTap() override;

    // ---- For its animations ----
    void OnLoad();
    void OnShown() {}
    void OnHidden();

private:
    bool IsShipHome() const;
};
