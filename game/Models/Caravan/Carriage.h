#pragma once

#include <functional>

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Entities/Behaviours/Stations/StationRequest.h"
#include "sdk/Scripts/Game/IClickable.h"

class Animator;
class BoatBubble;
class BoxCollider;
class Camelcade;
class SceneObject;

// A camel with its load: a tap gives it what its request asks for.
class Carriage : public Component, public IClickable {
public:
    // Knows stay_takes, stay_give, go, run, stay_wait and stay_money.
    Ref<Animator> animator;
    Ref<BoxCollider> MyCollider;
    // Shown while the pay waits.
    Ref<SceneObject> readyEffect;
    Ref<BoatBubble> bubble;
    // No bubble is open.
    bool closed = true;
    SharedRequest TargetRequest;
    Ref<Camelcade> camelcade;
    std::function<void(const SharedRequest&)> OnComplete;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    // Shows the request as it is.
    void Init(const SharedRequest& request);
    void Load();
    // The caravan walks.
    void Go(bool isSpeedUp);
    void Clear();
    void RefreshBubbleView();
    void CompleteRequest();
    void PlayCollect();
    void SetScale(float x, float y, float z);
    void OnTap() override;

private:
    void Show(const char* state);
    bool IsOpen() const;

    double collectedAt = -1;
};
