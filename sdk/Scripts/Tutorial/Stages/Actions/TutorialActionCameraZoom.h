#pragma once

#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Looks from nearer or farther.
class TutorialActionCameraZoom : public TutorialAction {
public:
    GameCamera::ZoomLevel Zoom = GameCamera::ZoomLevel::Normal;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;
};
