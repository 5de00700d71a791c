#pragma once

#include <memory>
#include <string>

#include "engine/base/Event.h"

class Scene;

// A scene on its way in: it is built in the background over several frames and wakes as a whole at the end.
class SceneLoading {
public:
    virtual ~SceneLoading() = default;
    virtual float Progress() const = 0;
    virtual bool IsDone() const = 0;
};

namespace Scenes {

// After the wakes of a scene that was loaded.
extern Event<Scene*> OnSceneLoaded;

// Takes the place of all scenes but the objects that are kept forever.
std::shared_ptr<SceneLoading> Load(const std::string& name);
// Joins the scenes that are there.
std::shared_ptr<SceneLoading> LoadAdditively(const std::string& name);

// The frame calls it.
void StepLoading();

}  // namespace Scenes
