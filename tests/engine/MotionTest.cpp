#include "engine/motion/Motion.h"

#include <doctest/doctest.h>

#include <string>

#include "engine/base/Fields.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/MoveAlong.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/motion/TweenScale.h"
#include "engine/scene/Frame.h"
#include "engine/view/SpriteRenderer.h"
#include "tests/TestScene.h"

namespace {

std::string story;

struct Listener : Component {
    void Fields(FieldVisitor& fields) override {
        fields.Method("Hear", this, &Listener::Hear);
        fields.Method("Leave", this, &Listener::Leave);
        fields.Method("Switch", this, &Listener::Switch);
    }
    void Hear(const std::string& text) { story += text; }
    void Leave() { DestroyNow(GetObject()); }
    void Switch(const std::string& state) { GetComponent<Animator>()->Play(state); }
};

// Gives its parent's animator another controller as soon as it is seen.
struct Replacer : Component {
    const AnimatorController* controller = nullptr;
    void OnEnabled() override {
        auto animator = GetObject()->GetParent()->GetComponent<Animator>();
        animator->SetController(controller);
        animator->Play("last");
    }
};

struct World : TestScene {
    World() {
        story.clear();
        object = scene->AddObject("house");
        object->AddComponent<Listener>();
    }
    ~World() {
        // What is in the scene plays the assets.
        Scenes::Clear();
        for (Object* asset : assets) DestroyNow(asset);
    }

    AnimatorController* MakeController() {
        auto* controller = Create<AnimatorController>();
        assets.push_back(controller);
        return controller;
    }
    AnimationClip* MakeClip(std::string title, float length) {
        auto* clip = Create<AnimationClip>();
        assets.push_back(clip);
        clip->title = std::move(title);
        clip->timeline.length = length;
        return clip;
    }

    Animator* Animate(AnimatorController* controller) {
        auto* animator = object->AddComponent<Animator>();
        animator->SetController(controller);
        return animator;
    }
    ClipPlayer* AddClip(AnimationClip* clip) {
        auto player = object->GetComponent<ClipPlayer>();
        if (!player) player = object->AddComponent<ClipPlayer>();
        player->clips.push_back(clip);
        return player;
    }
    SceneObject* object;
    std::vector<Object*> assets;
};

AnimatorState State(std::string name, float length, bool loops = false) {
    AnimatorState state;
    state.name = std::move(name);
    state.length = length;
    state.loops = loops;
    return state;
}

MotionTrack Track(std::string property, std::vector<MotionKey> keys) {
    return {"", std::move(property), TrackShape::Straight, std::move(keys)};
}

}  // namespace

TEST_CASE("one long step calls the events of every pass in order") {
    World world;
    AnimatorController* controller = world.MakeController();
    AnimatorState state = State("turn", 1, true);
    state.events = {{0, "Hear", "a"}, {0.5f, "Hear", "b"}, {1, "Hear", "c"}};
    controller->states = {state};
    Animator* animator = world.Animate(controller);
    Frame::Step(2.25f);
    CHECK(story == "abcabca");
    CHECK(animator->StateProgress() == doctest::Approx(2.25f));
    Frame::Step(0.5f);
    CHECK(story == "abcabcab");
}

TEST_CASE("an event that plays another state or destroys its object ends the step of the old one") {
    World world;
    AnimatorController* controller = world.MakeController();
    AnimatorState first = State("first", 1);
    first.events = {{0.2f, "Hear", "a"}, {0.4f, "Switch", "second"}, {0.6f, "Hear", "never"}};
    AnimatorState second = State("second", 1);
    second.events = {{0.2f, "Hear", "b"}, {0.4f, "Leave"}, {0.6f, "Hear", "never"}};
    controller->states = {first, second};
    Ref<Animator> animator = world.Animate(controller);
    Frame::Step(0.9f);
    CHECK(animator->StateName() == "second");
    Frame::Step(0.9f);
    CHECK(story == "ab");
    CHECK(!animator);
}

TEST_CASE("a trigger serves one transition, and waits for one that is under way") {
    World world;
    AnimatorController* controller = world.MakeController();
    controller->parameters = {{"go", AnimatorParameterKind::Trigger, 0}};
    controller->states = {State("a", 1), State("b", 1), State("c", 0.5f), State("d", 1)};
    controller->transitions = {{"a", "b", {{"go"}}, -1, 0.2f}, {"b", "c", {{"go"}}}, {"c", "d"}};
    Animator* animator = world.Animate(controller);
    Frame::Step(0.1f);
    animator->SetTrigger("go");
    Frame::Step(0.1f);
    CHECK(animator->StateName() == "b");
    CHECK(!animator->GetBool("go"));
    animator->SetTrigger("go");
    Frame::Step(0.05f);
    CHECK(animator->StateName() == "b");
    Frame::Step(0.1f);
    CHECK(animator->StateName() == "c");
    // Without a condition it leads on at the end, and the rest of the step belongs to the next state.
    Frame::Step(0.7f);
    CHECK(animator->StateName() == "d");
    CHECK(animator->StateProgress() == doctest::Approx(0.25f));
}

TEST_CASE("a state moves what it names, and the next one lets go of it") {
    World world;
    AnimatorController* controller = world.MakeController();
    AnimatorState up = State("up", 1);
    up.tracks = {Track("position", {{0, {0}}, {1, {0, 4, 0}}}),
                 Track("SpriteRenderer.sortingOrder", {{0, {7}}})};
    controller->states = {State("off", 0), up};
    world.object->SetLocalPosition({0, 1, 0});
    auto* picture = world.object->AddComponent<SpriteRenderer>();
    Animator* animator = world.Animate(controller);
    Frame::Step(0.1f);
    animator->Play("up", 0, 0.5f);
    animator->Advance(0);
    CHECK(world.object->LocalPosition() == Vector3(0, 2, 0));
    CHECK(picture->sortingOrder == 7);
    animator->CrossFade("off", 1);
    Frame::Step(0.5f);
    CHECK(world.object->LocalPosition() == Vector3(0, 1.5f, 0));
    Frame::Step(0.5f);
    CHECK(world.object->LocalPosition() == Vector3(0, 1, 0));
    CHECK(picture->sortingOrder == 0);
}

TEST_CASE("whoever a state activates may replace the whole controller") {
    World world;
    AnimatorController* controller = world.MakeController();
    AnimatorState shown = State("shown", 1);
    shown.tracks = {{"child", "active", TrackShape::Step, {{0, {1}}}}};
    controller->states = {State("off", 1), shown};
    auto* child = Create<SceneObject>("child");
    child->SetActive(false);
    child->SetParent(world.object);
    auto* replacer = child->AddComponent<Replacer>();
    AnimatorController* other = nullptr;
    SUBCASE("by none") {}
    SUBCASE("by one with fewer states") {
        other = world.MakeController();
        other->states = {State("only", 1)};
    }
    SUBCASE("by one with more layers") {
        other = world.MakeController();
        other->states = {State("only", 1), State("last", 1)};
        other->states[1].layer = 7;
    }
    replacer->controller = other;
    Animator* animator = world.Animate(controller);
    animator->Play("shown");
    Frame::Step(0.1f);
    CHECK(child->IsActive());
    CHECK(animator->StateName() == (other ? "only" : ""));
    Frame::Step(0.1f);
    CHECK(!child->IsActive());
}

TEST_CASE("an animator begins anew after its object was off, and goes on after it was off itself") {
    World world;
    AnimatorController* controller = world.MakeController();
    controller->parameters = {{"speed", AnimatorParameterKind::Float, 1}};
    controller->states = {State("off", 1), State("on", 1)};
    Animator* animator = world.Animate(controller);
    animator->Play("on");
    animator->SetFloat("speed", 3);
    Frame::Step(0.25f);
    animator->SetEnabled(false);
    Frame::Step(0.25f);
    animator->SetEnabled(true);
    CHECK(animator->StateName() == "on");
    CHECK(animator->StateProgress() == doctest::Approx(0.25f));
    world.object->SetActive(false);
    CHECK(animator->StateName() == "off");
    CHECK(animator->GetFloat("speed") == 1);
    animator->Play("on");
    world.object->SetActive(true);
    CHECK(animator->StateName() == "on");
}

TEST_CASE("a clip reports its end once, and not when another one took its place") {
    World world;
    AnimationClip* hide = world.MakeClip("Hide", 0.3f);
    hide->timeline.events = {{0.3f, "Hear", "event "}};
    ClipPlayer* player = world.AddClip(hide);
    world.AddClip(world.MakeClip("Show", 0.3f));
    player->onFinish.Add(player, [&](const std::string& title) {
        story += title + " ";
        world.object->SetActive(false);
    });
    player->Play("Hide");
    Frame::Step(0.2f);
    player->Play("Show");
    Frame::Step(0.2f);
    player->Play("Hide");
    Frame::Step(0.2f);
    CHECK(story == "");

    // A window above it may be gone for a while; the end still comes.
    world.object->SetActive(false);
    Frame::Step(1);
    CHECK(story == "");
    world.object->SetActive(true);
    Frame::Run(1);
    CHECK(story == "event Hide ");
    CHECK(!world.object->IsActive());
    world.object->SetActive(true);
    Frame::Run(1);
    CHECK(story == "event Hide ");
}

TEST_CASE("a tween waits, arrives, disables itself, and its listener can send it back") {
    World world;
    world.object->SetLocalScale({2, 2, 2});
    TweenScale* tween = TweenScale::Begin(world.object, 1, {4, 4, 4});
    tween->delay = 0.5f;
    tween->onFinished.Add(tween, [&] {
        story += tween->IsEnabled() ? "enabled " : "done ";
        if (tween->Factor() == 1) tween->PlayReverse();
    });
    Frame::Step(0.4f);
    CHECK(world.object->LocalScale().x == 2);
    Frame::Step(0.6f);
    CHECK(world.object->LocalScale().x == doctest::Approx(3));
    Frame::Step(0.6f);
    CHECK(world.object->LocalScale().x == 4);
    CHECK(tween->IsEnabled());
    Frame::Step(1);
    CHECK(world.object->LocalScale().x == doctest::Approx(3));
    Frame::Run(1);
    CHECK(world.object->LocalScale().x == 2);
    CHECK(!tween->IsEnabled());
    CHECK(story == "done done ");

    TweenScale::Begin(world.object, 0, {1, 1, 1});
    CHECK(world.object->LocalScale().x == 1);
    CHECK(!tween->IsEnabled());
}

TEST_CASE("a tween that swings comes back, and ends when it may play only once more") {
    World world;
    auto* picture = world.object->AddComponent<SpriteRenderer>();
    TweenAlpha* tween = TweenAlpha::Begin(world.object, 1, 0);
    tween->style = TweenStyle::BackAndForth;
    Frame::Step(1.25f);
    CHECK(picture->color.a == doctest::Approx(0.25f));
    Frame::Step(1);
    CHECK(picture->color.a == doctest::Approx(0.75f));
    tween->style = TweenStyle::Once;
    Frame::Step(2);
    CHECK(picture->color.a == 0);
    CHECK(!tween->IsEnabled());
}

TEST_CASE("particles live for their time, whatever the length of the steps") {
    World world;
    auto* effect = world.object->AddComponent<ParticleEffect>();
    effect->particlesPerSecond = 10;
    effect->bursts = {{0.5f, 5}};
    effect->lifetime = {0.75f, 0.75f};
    effect->duration = 1;
    effect->loops = false;
    effect->speed = {2, 2};
    effect->spread = 0;
    SUBCASE("short steps") {
        Frame::Run(1);
    }
    SUBCASE("one long step") {
        Frame::Step(1);
    }
    // The steady ones of the last 0.75 s, and the burst.
    CHECK(effect->ParticleCount() == 8 + 5);
    for (const Particle& particle : effect->Particles()) {
        CHECK(particle.position.y == doctest::Approx(2 * 0.75f * particle.Age()).epsilon(0.01));
    }
    CHECK(effect->IsAlive());
    Frame::Run(0.8);
    CHECK(effect->ParticleCount() == 0);
    CHECK(!effect->IsAlive());
    effect->particlesPerSecond = 0;
    effect->Emit(3);
    effect->Play();
    CHECK(effect->ParticleCount() == 3);
    Frame::Run(0.6);
    CHECK(effect->ParticleCount() == 3 + 5);
}

TEST_CASE("an object that moves along points passes them, looks ahead and reports its arrival") {
    World world;
    const Vector3 points[] = {{0, 0, 0}, {3, 0, 0}, {3, 0, 1}};
    MoveAlong* move = MoveAlong::Begin(world.object, points, 2, 0.1f, PathMotion::Shape::Straight);
    move->onFinished.Add(move, [] { story += "there"; });
    Frame::Step(1);
    CHECK(world.object->Position() == Vector3(2, 0, 0));
    CHECK(world.object->Rotation() * Vector3::Forward() == Vector3::Right());
    Frame::Run(1.1);
    CHECK(world.object->Position() == points[2]);
    CHECK(story == "there");
}
