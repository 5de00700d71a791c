#pragma once

#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialAction.h"

// Shows the first target, or the middle of all.
class TutorialActionCameraMove : public TutorialAction {
public:
    GameCamera::ZoomLevel Zoom = GameCamera::ZoomLevel::Normal;
    // Stays with it.
    bool Follow = false;
    bool ShowAll = false;

    void Fields(FieldVisitor& fields) override;

protected:
    void Begin() override;

private:
    void ShowObject(SceneObject* object);
    void ShowEntities(EntityList targets);
};
