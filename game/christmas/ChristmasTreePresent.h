#pragma once

#include "sdk/Scripts/Other/ShowEffects/AnimJumping.h"

// A box under the Christmas tree. It hops while it waits; when it is opened its lid flies off.
class ChristmasTreePresent : public AnimJumping {
public:
    // The lid.
    Ref<SceneObject> Top;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;

    // Closed, at its place and at rest.
    void SetIdle();
    // The same as when it appears, but without popping up. For clips to call.
    void SetJumping();
    // Ends when the lid is off.
    RoutineHandle OpenUp();

private:
    Routine ROpenUp();
    void ThrowLid();

    Vector3 bottomStartPosition;
    Vector3 topStartPosition;
};
