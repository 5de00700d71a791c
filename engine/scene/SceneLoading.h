#pragma once

#include <memory>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Static.h"

class Scene;

// A scene on its way in: it is built in one of the next frames, and wakes as a whole in the one after. When
// there is no such scene, that is logged, the loaded scenes stay, and the loading is done.
class SceneLoading {
public:
    virtual ~SceneLoading() = default;
    virtual float Progress() const = 0;
    virtual bool IsDone() const = 0;
};

namespace Scenes {

// After the wakes of a scene that was loaded.
extern Static<Event<Scene*>> OnSceneLoaded;

// Takes the place of all scenes but the objects that are kept forever.
std::shared_ptr<SceneLoading> Load(const std::string& name);
// Joins the scenes that are there.
std::shared_ptr<SceneLoading> LoadAdditively(const std::string& name);

// The frame calls it.
void StepLoading();
// Scenes on their way in never arrive; Clear calls it.
void StopLoading();

}  // namespace Scenes
