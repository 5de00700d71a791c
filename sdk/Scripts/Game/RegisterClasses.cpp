#include "sdk/Folders.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Game/GraphicRaycasterEx.h"
#include "sdk/Scripts/Game/OnTapListener.h"

void RegisterCameraClasses() {
    Classes::Add<GameCamera, Component>();
    Classes::Add<GraphicRaycasterEx, GraphicRaycaster>();
    Classes::Add<OnTapListener, Component>();
}
