#include <doctest/doctest.h>

#include <algorithm>

#include "sdk/Scripts/Other/ShowEffects/AnimJumping.h"
#include "sdk/Scripts/Other/ShowEffects/BatchReplacer.h"
#include "sdk/Scripts/Other/ShowEffects/BatchShower.h"
#include "tests/game/TestTown.h"

namespace {

SceneObject* AddParent(int pieces, float firstX) {
    SceneObject* parent = Scenes::Active()->AddObject("Pieces");
    parent->SetActive(false);
    for (int i = 0; i < pieces; ++i) {
        auto* piece = Create<SceneObject>("Piece");
        piece->SetParent(parent, Keep::Local);
        piece->SetLocalPosition({firstX + float(i), 0, 0});
    }
    return parent;
}

long CountActive(const SceneObject* parent) {
    return std::ranges::count_if(parent->Children(), [](const auto& piece) { return piece->IsActive(); });
}

}  // namespace

TEST_CASE("Pieces come into view a few at a time") {
    TestTown town;
    SceneObject* parent = AddParent(12, 0);
    auto* shower = parent->AddComponent<BatchShower>();
    int finished = 0;
    shower->OnFinish.Add(shower, [&](BatchShower*) { ++finished; });
    parent->SetActive(true);
    CHECK(CountActive(parent) == 0);
    shower->Show();
    CHECK(CountActive(parent) == 5);
    town.Frames(15);
    CHECK(CountActive(parent) == 10);
    CHECK(finished == 0);
    town.Frames(15);
    CHECK(CountActive(parent) == 12);
    CHECK(finished == 1);
}

TEST_CASE("A new piece takes the place of the old one that stood there") {
    TestTown town;
    // Three stand where old ones did, a little aside; one goes, and three are new.
    SceneObject* old = AddParent(4, 0);
    SceneObject* fresh = AddParent(6, 1.1f);
    SceneObject* owner = Scenes::Active()->AddObject("Replacer");
    owner->SetActive(false);
    auto* replacer = owner->AddComponent<BatchReplacer>();
    replacer->Source = old;
    replacer->Target = fresh;
    replacer->PausePer = 2;
    owner->SetActive(true);
    CHECK(CountActive(old) == 4);
    CHECK(CountActive(fresh) == 0);
    replacer->Show();
    // What is replaced doesn't count; the one that goes shrinks first.
    CHECK(CountActive(old) == 1);
    CHECK(CountActive(fresh) == 4);
    town.Frames(60);
    CHECK(CountActive(old) == 0);
    CHECK(CountActive(fresh) == 6);
}

TEST_CASE("Whatever hops while it still pops up keeps its size") {
    TestTown town;
    std::vector<SceneObject*> presents;
    for (int i = 0; i < 40; ++i) {
        presents.push_back(Scenes::Active()->AddObject("Present"));
        presents.back()->AddComponent<AnimJumping>();
    }
    std::vector<int> restored(presents.size());
    for (int frame = 0; frame < 600; ++frame) {
        town.Frames(1);
        for (std::size_t i = 0; i < presents.size(); ++i)
            restored[i] += frame > 60 && presents[i]->LocalScale() == Vector3::One();
    }
    for (int frames : restored) CHECK(frames > 0);
}

TEST_CASE("Whoever is hidden in the middle of a hop is on the ground again") {
    TestTown town;
    SceneObject* sheep = Scenes::Active()->AddObject("Sheep");
    sheep->AddComponent<AnimJumping>();
    for (int i = 0; i < 300 && sheep->Position().y < 0.3f; ++i) town.Frames(1);
    REQUIRE(sheep->Position().y >= 0.3f);
    sheep->SetActive(false);
    town.Frames(1);
    CHECK(sheep->Position() == Vector3());
}
