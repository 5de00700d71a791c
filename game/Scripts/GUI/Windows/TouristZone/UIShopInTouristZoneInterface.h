#pragma once

#include "engine/scene/Routine.h"
#include "game/Scripts/GUI/Windows/Customers/UICustomerWindow.h"

class Animator;
class Label;

// What a tourist asks for. What the player lacks is offered for gems.
class UIShopInTouristZoneInterface : public UICustomerWindow {
public:
    // What is left, for a request that ends by itself.
    Ref<Label> timeText;
    // Points from the goods to the tourist, again and again after so many seconds.
    Ref<Animator> arrowAnimator;
    float animDelay = 8;

    void Fields(FieldVisitor& fields) override;
    static void Show(EntityNPC* customer);

protected:
    void OnClose() override;
    void Init(EntityNPC* customer) override;
    bool IsCounted() const override { return false; }

private:
    Routine StartAnim();

    RoutineHandle arrowRoutine;
};
