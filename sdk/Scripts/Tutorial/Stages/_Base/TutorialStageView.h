#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

class FieldVisitor;
class SceneObject;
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
