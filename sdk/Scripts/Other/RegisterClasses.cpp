#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Other/ObjectParticle.h"
#include "sdk/Scripts/Other/TentGenerator.h"

void RegisterSceneScriptClasses() {
    Classes::Add<ObjectParticle, Component>("ObjectParticle");
    Classes::Add<TentGenerator, Component>("TentGenerator");
}
