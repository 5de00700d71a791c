#include "engine/scene/SceneLoading.h"

#include <doctest/doctest.h>

#include "engine/base/LogWatch.h"
#include "engine/content/Content.h"
#include "engine/device/WholeFile.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "tests/TestProfile.h"

namespace {

struct Fixture : TestProfile {
    Fixture() {
        Begin();
        WholeFile::Write(folder + "/scenes/farm.town", "object Barn\n    object Door\nobject Field\n");
        WholeFile::Write(folder + "/scenes/sky.town", "object Cloud\n");
        Content::Open(folder);
    }
    ~Fixture() { Begin(); }
    static void Begin() {
        Scenes::Clear();
        Content::Clear();
    }
    static void Finish(const std::shared_ptr<SceneLoading>& loading) {
        float progress = 0;
        for (int frame = 0; frame < 10 && !loading->IsDone(); ++frame) {
            Frame::Step(1 / 60.0f);
            CHECK(loading->Progress() > progress);
            progress = loading->Progress();
        }
        CHECK(loading->IsDone());
        CHECK(loading->Progress() == 1);
    }
};

}  // namespace

TEST_CASE_FIXTURE(Fixture,
                  "a loaded scene replaces the others but what is kept forever; an added one joins them") {
    Scenes::Active()->AddObject("Old");
    Scenes::KeepForever(Scenes::Active()->AddObject("Player"));
    std::vector<std::string> loaded;
    Subscription subscription = Scenes::OnSceneLoaded.Subscribe([&](Scene* scene) {
        loaded.push_back(scene->name);
        CHECK(!scene->Roots().empty());
    });

    std::shared_ptr<SceneLoading> loading = Scenes::Load("farm");
    CHECK(!loading->IsDone());
    CHECK(Scenes::Find("Old"));
    Finish(loading);
    CHECK(!Scenes::Find("Old"));
    CHECK(Scenes::Find("Player"));
    CHECK(Scenes::Find("Barn/Door"));

    Finish(Scenes::LoadAdditively("sky"));
    CHECK(Scenes::Find("Cloud"));
    CHECK(Scenes::Find("Field"));
    CHECK(loaded == std::vector<std::string>{"farm", "sky"});
}

TEST_CASE_FIXTURE(Fixture, "a scene that doesn't exist leaves the others as they are") {
    Scenes::Active()->AddObject("Old");
    std::string errors;
    auto watch = Log::Watch([&](LogType, std::string_view line) { errors += line; }, true);
    Finish(Scenes::Load("moon"));
    CHECK(Scenes::Find("Old"));
    CHECK(errors.find("There is no scene \"moon\"") != std::string::npos);
}

TEST_CASE_FIXTURE(Fixture, "a listener that fails over a loaded scene doesn't stop the frame") {
    Subscription subscription =
        Scenes::OnSceneLoaded.Subscribe([](Scene*) { throw std::runtime_error("no"); });
    std::string errors;
    auto watch = Log::Watch([&](LogType, std::string_view line) { errors += line; }, true);
    Finish(Scenes::Load("farm"));
    CHECK(errors == "OnSceneLoaded of Scene on farm failed: no");
}

TEST_CASE_FIXTURE(Fixture, "a scene on its way in doesn't reach a fresh world") {
    std::shared_ptr<SceneLoading> loading = Scenes::Load("farm");
    Frame::Step(1 / 60.0f);
    Frame::Step(1 / 60.0f);
    Scenes::Clear();
    Frame::Run(0.1);
    CHECK(!Scenes::Find("Barn"));
}
