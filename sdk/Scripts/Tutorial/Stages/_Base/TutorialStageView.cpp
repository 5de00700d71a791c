/*
 * Hands three members to the visitor after those of Component; IsDestroyed isn't among them, so
 * visitors don't see it here.
 */
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStageView.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Tutorial/Stages/_Base/TutorialStage.h"

void TutorialStageView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Target", Target)("Transform", Transform)("SiblingIndex", SiblingIndex);
}
