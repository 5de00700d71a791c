#include "game/RegisterClasses.h"

#include "game/Scripts/DebugHotkeys.h"
#include "game/Scripts/WebGLGateway.h"

void RegisterGameClasses() {
    Classes::Add<DebugHotkeys, Component>("DebugHotkeys");
    Classes::Add<WebGLGateway, Component>("WebGLGateway");
}
