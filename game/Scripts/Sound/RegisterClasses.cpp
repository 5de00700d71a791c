#include "engine/base/ClassInfo.h"
#include "game/Folders.h"
#include "game/Scripts/Sound/AudioInAnimation.h"
#include "game/Scripts/Sound/SoundEventHandler.h"
#include "game/Scripts/Sound/SoundManager.h"

void RegisterSoundClasses() {
    Classes::Add<SoundManager, Component>();
    Classes::Add<SoundEventHandler, Component>();
    Classes::Add<AudioInAnimation, Component>();
}
