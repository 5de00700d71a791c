#include "game/Temp/CameraFocusTest.h"

#include "engine/base/Fields.h"
#include "engine/interface/Pointer.h"
#include "sdk/Scripts/Game/GameCamera.h"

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
