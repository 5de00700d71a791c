#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/Particles/AttractedParticles.h"
#include "game/Scripts/Pool/SpawnableParticles.h"

void RegisterParticleClasses() {
    Classes::Add<SpawnableProp, Component>();
    Classes::Add<SpawnableParticles, SpawnableProp>();
    Classes::Add<AttractedParticles, SpawnableProp>();
}
