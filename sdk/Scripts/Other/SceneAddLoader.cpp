#include "sdk/Scripts/Other/SceneAddLoader.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneLoading.h"

void SceneAddLoader::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("SceneName", SceneName)("WaitTime", WaitTime);
}

Routine SceneAddLoader::Load() {
    co_await Seconds(WaitTime);
    Scenes::LoadAdditively(SceneName);
}
