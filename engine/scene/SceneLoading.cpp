#include "engine/scene/SceneLoading.h"

#include <vector>

#include "engine/content/Content.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Scene.h"

Static<Event<Scene*>> Scenes::OnSceneLoaded;

namespace {

class Loading : public SceneLoading {
public:
    Loading(std::string name, bool additively) : name(std::move(name)), additively(additively) {}

    float Progress() const override { return float(step) / whenEntered; }
    bool IsDone() const override { return step == whenEntered; }

    // Building is quick, even of a whole town; what takes time is waking, and that can't be divided without
    // showing half a town.
    void Step() {
        ++step;
        if (step == whenBuilt) {
            for (SceneObject* tree : Content::BuildScene(name)) trees.emplace_back(tree);
            if (!Content::HasScene(name)) step = whenEntered;
        } else if (step == whenEntered) {
            Enter();
        }
    }

    // Trees that no scene has yet.
    void Stop() {
        for (const Ref<SceneObject>& tree : trees) DestroyNow(tree);
    }

private:
    static constexpr int whenBuilt = 2, whenEntered = 3;

    void Enter() {
        if (!additively) {
            std::vector<Ref<Scene>> leaving = Scenes::Loaded();
            for (const Ref<Scene>& scene : leaving) {
                if (scene && scene != Scenes::Forever()) DestroyNow(scene);
            }
        }
        Scene* scene = Scenes::Make(name);
        if (!additively) Scenes::SetActive(scene);
        std::vector<SceneObject*> arriving(trees.begin(), trees.end());
        trees.clear();
        scene->Add(arriving);
        Hooks::Guard("OnSceneLoaded", scene, [&] { Scenes::OnSceneLoaded(scene); });
    }

    std::string name;
    bool additively;
    int step = 0;
    std::vector<Ref<SceneObject>> trees;
};

std::vector<std::shared_ptr<Loading>> loadings;

std::shared_ptr<SceneLoading> Begin(const std::string& name, bool additively) {
    return loadings.emplace_back(std::make_shared<Loading>(name, additively));
}

}  // namespace

std::shared_ptr<SceneLoading> Scenes::Load(const std::string& name) {
    return Begin(name, false);
}
std::shared_ptr<SceneLoading> Scenes::LoadAdditively(const std::string& name) {
    return Begin(name, true);
}

void Scenes::StepLoading() {
    // Waking scenes may begin to load others.
    std::vector<std::shared_ptr<Loading>> current = loadings;
    for (const std::shared_ptr<Loading>& loading : current) loading->Step();
    std::erase_if(loadings, [](const std::shared_ptr<Loading>& loading) { return loading->IsDone(); });
}

void Scenes::StopLoading() {
    for (const std::shared_ptr<Loading>& loading : std::exchange(loadings, {})) loading->Stop();
}
