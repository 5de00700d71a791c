#include "sdk/Scripts/Other/TransformResetter.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void TransformResetter::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("ResetPosition", ResetPosition)("ResetRotation", ResetRotation)("ResetScale", ResetScale);
}

void TransformResetter::OnWake() {
    startPosition = GetObject()->LocalPosition();
    startRotation = GetObject()->LocalRotation();
    startScale = GetObject()->LocalScale();
}

void TransformResetter::OnEnabled() {
    if (ResetPosition) GetObject()->SetLocalPosition(startPosition);
    if (ResetRotation) GetObject()->SetLocalRotation(startRotation);
    if (ResetScale) GetObject()->SetLocalScale(startScale);
}
