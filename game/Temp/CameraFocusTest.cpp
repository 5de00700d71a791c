#include "game/Temp/CameraFocusTest.h"

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Camera.h"
#include "sdk/Scripts/Game/GameCamera.h"

void TestFloatingUI::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("canvasRectT", canvasRectT)("menu", menu)("objectToFollow", objectToFollow);
}

void TestFloatingUI::UpdateLate() {
    Vector3 point = Camera::Main()->WorldToScreen(objectToFollow->Position());
    menu->SetOwnPosition(canvasRectT->Frame().FromScreen(Vector2(point)));
}

void CameraFocusTest::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("ui", ui);
}

void CameraFocusTest::Update() {
    if (Keys::WasPressed("Z")) OnTap();
}

void CameraFocusTest::OnTap() {
    GameCamera::instance()->Show(ui->menu);
}
