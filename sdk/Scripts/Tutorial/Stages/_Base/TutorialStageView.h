#pragma once

#include "engine/scene/SceneObject.h"

class TutorialStage;

// Where a stage stands among others when it is authored as an object of its own.
class TutorialStageView : public Component {
public:
    bool IsDestroyed = false;
    Ref<TutorialStage> Target;
    Ref<SceneObject> Transform;
    int SiblingIndex = 0;

    void Fields(FieldVisitor& fields) override;
};
