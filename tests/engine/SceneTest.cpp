#include "engine/scene/Scene.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <random>
#include <string>

#include "engine/base/Fields.h"
#include "engine/base/LogWatch.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Routine.h"
#include "tests/TestScene.h"

namespace {

std::string story;

struct Teller : Component {
    std::string called;
    Ref<SceneObject> friendObject;
    void Fields(FieldVisitor& fields) override {
        fields("called", called)("friend", friendObject);
        fields.Method("Say", this, &Teller::Say);
    }
    void Say(const std::string& text) { Tell(text); }
    void Tell(const std::string& what) { story += GetObject()->name + "." + what + " "; }

    void OnWake() override { Tell("wake"); }
    void OnEnabled() override { Tell("on"); }
    void Start() override { Tell("start"); }
    void OnDisabled() override { Tell("off"); }
    void OnDestroy() override { Tell("destroy"); }
};
struct EarlyTeller : Teller {};

struct Worker : Component {
    void PhysicsStep() override { story += "physics "; }
    void Start() override {
        story += "start ";
        StartRoutine(this, Work());
    }
    void Update() override { story += "update "; }
    void UpdateLate() override { story += "late "; }
    Routine Work() {
        co_await NextFrame();
        story += "routine ";
        co_await EndOfFrame();
        story += "end ";
    }
};

struct Failing : Component {
    void Update() override { throw std::runtime_error("broken"); }
};

// Puts its child elsewhere before it goes.
struct Saver : Component {
    Ref<SceneObject> shelter;
    void OnDisabled() override { GetObject()->GetChild(0)->SetParent(shelter); }
};

// Leaves something behind.
struct Litterer : Component {
    static inline Ref<SceneObject> litter;
    void OnDisabled() override {
        litter = GetObject()->GetScene()->AddObject("litter");
        story += "littered";
    }
};

struct World : TestScene {
    World() { story.clear(); }
};

}  // namespace

TEST_CASE("objects wake by wake order, then parents before children, each enabled at once") {
    World world;
    ClassInfo::Of<EarlyTeller>().wakeOrder = -10;
    auto* parent = Create<SceneObject>("parent");
    auto* child = Create<SceneObject>("child");
    auto* sleeping = Create<SceneObject>("sleeping");
    child->SetParent(parent);
    sleeping->SetParent(parent);
    sleeping->SetActive(false);
    parent->AddComponent<Teller>();
    child->AddComponent<EarlyTeller>();
    sleeping->AddComponent<Teller>();
    CHECK(story.empty());

    world.scene->Add(parent);
    CHECK(story == "child.wake child.on parent.wake parent.on ");
    story.clear();
    Frame::Step(0.001f);
    CHECK(story == "child.start parent.start ");

    story.clear();
    parent->SetActive(false);
    sleeping->SetActive(true);
    CHECK(story == "parent.off child.off ");
    story.clear();
    Ref<SceneObject> reference = child;
    DestroyNow(parent);
    CHECK(story == "parent.destroy child.destroy ");
    CHECK(!reference);
    CHECK_THROWS_AS((void)reference->name, NullReference);
}

TEST_CASE("one frame runs its phases in a fixed order") {
    World world;
    Frame::Step(0.02f);
    world.scene->AddObject("a")->AddComponent<Worker>();
    Frame::Step(0.02f);
    CHECK(story == "start update late ");
    story.clear();
    Frame::Step(0.02f);
    CHECK(story == "physics update routine late end ");
}

TEST_CASE("a failing update is logged with its object's name and stops nobody else") {
    World world;
    std::string logged;
    auto watch = Log::Watch([&](LogType, std::string_view line) { logged += line; }, true);
    world.scene->AddObject("bad")->AddComponent<Failing>();
    world.scene->AddObject("good")->AddComponent<Worker>();
    Frame::Step(0.001f);
    CHECK(logged.find("bad") != std::string::npos);
    CHECK(story == "start update late ");
}

TEST_CASE("a copy has its own links and fields, and wakes only when it joins the scene") {
    World world;
    auto* original = Create<SceneObject>("tree");
    auto* leaf = Create<SceneObject>("leaf");
    leaf->SetParent(original);
    auto* teller = original->AddComponent<Teller>();
    teller->called = "Ann";
    teller->friendObject = leaf;

    SceneObject* copy = original->Copy();
    auto copiedTeller = copy->GetComponent<Teller>();
    CHECK(copy->name == "tree(Clone)");
    CHECK(copiedTeller->called == "Ann");
    CHECK(copiedTeller->friendObject == copy->GetChild(0));
    CHECK(story.empty());
    world.scene->Add(copy);
    CHECK(copy->CallByName("Say", {.text = "hello"}));
    CHECK(story == "tree(Clone).wake tree(Clone).on tree(Clone).hello ");
    DestroyNow(original);
}

TEST_CASE("changing the parent keeps the place in the world or the place beside the parent") {
    World world;
    SceneObject* ground = world.scene->AddObject("ground");
    ground->SetLocalPosition({10, 0, 0});
    ground->SetLocalRotation(Quaternion::Euler(0, 90, 0));
    ground->SetLocalScale({2, 2, 2});
    SceneObject* house = world.scene->AddObject("house");
    house->SetLocalPosition({1, 2, 3});
    house->SetParent(ground);
    CHECK(house->Position() == Vector3(1, 2, 3));
    CHECK(house->Scale() == Vector3::One());
    house->SetParent(nullptr);
    CHECK(house->LocalPosition() == Vector3(1, 2, 3));
    house->SetParent(ground, Keep::Local);
    CHECK(house->Position() == ground->ToWorld({1, 2, 3}));
    CHECK(house->SiblingIndex() == 0);
}

TEST_CASE("children keep their order, however the others come and go") {
    World world;
    SceneObject* parent = world.scene->AddObject("parent");
    SceneObject* yard = world.scene->AddObject("yard");
    std::vector<SceneObject*> expected;
    std::mt19937 random(1);
    for (int step = 0; step < 4000; ++step) {
        int change = expected.empty() ? 0 : int(random() % 10);
        // From one end more often, as lists are emptied.
        std::size_t index = change % 2 && !expected.empty() ? random() % expected.size() : 0;
        if (change < 4) {
            expected.push_back(Create<SceneObject>());
            expected.back()->SetParent(parent);
        } else if (change < 6) {
            SceneObject* moved = expected[index];
            int to = int(random() % 60) - 10;
            moved->SetSiblingIndex(to);
            expected.erase(expected.begin() + std::ptrdiff_t(index));
            expected.insert(expected.begin() + std::clamp(to, 0, int(expected.size())), moved);
        } else {
            if (change < 8) {
                expected[index]->SetParent(yard);
            } else {
                DestroyNow(expected[index]);
            }
            expected.erase(expected.begin() + std::ptrdiff_t(index));
        }
        REQUIRE(parent->ChildCount() == int(expected.size()));
        // Some changes follow each other without a look.
        if (random() % 2) continue;
        std::vector<SceneObject*> children(parent->Children().begin(), parent->Children().end());
        REQUIRE(children == expected);
        for (std::size_t i = 0; i < expected.size(); i += 7) REQUIRE(expected[i]->SiblingIndex() == int(i));
    }
    CHECK_THROWS(parent->GetChild(parent->ChildCount()));
    CHECK_THROWS(parent->GetChild(-1));
}

TEST_CASE("destroying later keeps the object readable until its time") {
    World world;
    Ref<SceneObject> object = world.scene->AddObject("leaf");
    Destroy(object, 1);
    Frame::Run(0.5);
    CHECK(object);
    Frame::Run(0.6);
    CHECK(!object);
}

TEST_CASE("what objects add to their scene while it is destroyed goes with it") {
    World world;
    Scene* town = Scenes::Make("town");
    town->AddObject("child")->AddComponent<Litterer>();
    DestroyNow(town);
    CHECK(story == "littered");
    CHECK(!Litterer::litter);
}

TEST_CASE("a child that is taken away while its parent is destroyed lives on, and can be destroyed later") {
    World world;
    SceneObject* house = world.scene->AddObject("house");
    house->AddComponent<Saver>()->shelter = world.scene->AddObject("shelter");
    Ref<SceneObject> child = Create<SceneObject>("child");
    child->SetParent(house);
    child->AddComponent<Teller>();
    story.clear();
    DestroyNow(house);
    REQUIRE(child);
    CHECK(child->IsActiveInScene());
    CHECK(story == "");
    DestroyNow(child);
    CHECK(!child);
    CHECK(story == "child.off child.destroy ");
}
