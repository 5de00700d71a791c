#include "game/Temp/TestFloatingUI.h"

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"

void TestFloatingUI::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("canvasRectT", canvasRectT)("menu", menu)("objectToFollow", objectToFollow);
}

void TestFloatingUI::UpdateLate() {
    Vector3 point = Camera::Main()->WorldToScreen(objectToFollow->Position());
    menu->SetOwnPosition(canvasRectT->Frame().FromScreen(Vector2(point)));
}
