#include "engine/view/Camera.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/View.h"

Camera* Camera::Main() {
    Camera* first = nullptr;
    for (const Ref<Camera>& camera : View::Cameras()) {
        if (!camera) continue;
        if (camera->GetObject()->tag == "MainCamera") return camera;
        if (!first) first = camera;
    }
    return first;
}

void Camera::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("orthographic", orthographic)("fieldOfView", fieldOfView)("orthographicSize", orthographicSize);
    fields("nearDistance", nearDistance)("depth", depth)("background", background)("layers", layers);
}

void Camera::OnEnabled() {
    View::Add(this);
}
void Camera::OnDisabled() {
    View::Remove(this);
}

CameraMath Camera::Math() const {
    return {.position = GetObject()->Position(),
            .rotation = GetObject()->Rotation(),
            .screenSize = View::Size(),
            .orthographic = orthographic,
            .fieldOfView = fieldOfView,
            .orthographicSize = orthographicSize,
            .nearDistance = nearDistance};
}
