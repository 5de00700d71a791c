#include "sdk/Folders.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Game/GraphicRaycasterEx.h"
#include "sdk/Scripts/Game/OnTapListener.h"

void RegisterCameraClasses() {
    Classes::Add<GameCamera, Component>("GameCamera");
    Classes::Add<GraphicRaycasterEx, GraphicRaycaster>("GraphicRaycasterEx");
    Classes::Add<OnTapListener, Component>("OnTapListener");
}

void InitCameraStatics() {}
