#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Other/TentGenerator.h"

void RegisterSceneScriptClasses() {
    Classes::Add<TentGenerator, Component>("TentGenerator");
}
