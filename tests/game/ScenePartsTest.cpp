#include <doctest/doctest.h>

#include <atomic>

#include "engine/base/LogWatch.h"
#include "engine/device/Audio.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/motion/TweenColor.h"
#include "engine/scene/Pool.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/WorldText.h"
#include "game/Effects/water/ScrollingUVs.h"
#include "game/Models/HouseView.h"
#include "game/Models/ZoneBorder/ZoneBorder.h"
#include "game/Scripts/FarmBarn/RandomAnimatorController.h"
#include "game/Scripts/GUI/Rotator.h"
#include "game/Scripts/GUI/Rotator3D.h"
#include "game/Scripts/GUI/WaterConfig.h"
#include "game/Scripts/Pool/SpawnableParticles.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/GUI/DropTargetSample.h"
#include "sdk/Scripts/Drawing/AnimatableSortingOrder.h"
#include "sdk/Scripts/Drawing/DepthOffset.h"
#include "sdk/Scripts/Drawing/PlayAnimState.h"
#include "sdk/Scripts/Drawing/RandomOffset.h"
#include "sdk/Scripts/Drawing/TargetLineRenderer.h"
#include "sdk/Scripts/Game/OnTapListener.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Localization/TextMeshLocale.h"
#include "sdk/Scripts/Map/MapObject.h"
#include "sdk/Scripts/Map/MapObjectSettings.h"
#include "sdk/Scripts/Other/AnimationEventPasser.h"
#include "sdk/Scripts/Other/ShowEffects/AnimSwitcher.h"
#include "sdk/Scripts/Other/TapPasser.h"
#include "sdk/Scripts/Other/TransformResetter.h"
#include "sdk/Scripts/Tools/CharacterPrefabs.h"
#include "sdk/Scripts/Tutorial/Stages/Complex/TutorialPrefab.h"
#include "tests/game/TestTown.h"

namespace {

// What an author can put into a scene.
constexpr const char* scene = R"(
AnimatorController figure
    states
        - rest
        - 1
        - 2
        - 3
        - 4
        - start
        - off
        - on

# Calls what stands beside it.
AnimatorController caller
    states
        -
            name call
            length 0.5
            loops yes
            events
                - 0.2 SendAnimationEvent
                - 0.2 playSound cow
                - 0.2 Play
                - 0.2 StartAnimate

template sparks
    component ParticleEffect
        loops no
        duration 0.2
        lifetime 0.2 0.2
    component SpawnableParticles

template parts
    position 12 0 12
    object Signs
        component DebugHotkeys
        component NotForWeb
        component ShopPackTester
        component DropTargetSample
        component IdPropertyExample
            id 1
        component SceneAddLoader
            SceneName nowhere
            WaitTime 0.5
        component WaterConfig
        component CharacterPrefabs
            Prefabs
                - Sheep sheep_look

    # What moves.
    object Turning
        component Rotator
            RotationSpeed 90
    object Spinning
        component Rotator3D
            RotationSpeed 0 90 0
    object Flowing
        component MeshRenderer
            textures water_field
            mesh
                vertices
                    - 0 0 0
                    - 1 0 0
                    - 1 1 0
                parts
                    - 0 1 2
        component ScrollingUVs
            uvAnimationRate 0.5 0
    object Line
        component LineRenderer
        component TargetLineRenderer
            Target Turning
    object Aside
        component RandomOffset
            MaxOffset 1 0 0
    object Reset
        component TransformResetter
            ResetScale yes

    # What is animated.
    object Dancer
        component Animator
            controller figure
        component RandomAnimatorController
            myAnimator .
            timeDelay 0.2
    object Chooser
        component Animator
            controller figure
        component PlayAnimState
            Anim .
            Animations rest 1 2 3
            CurrentClipIndex 2.5
    object Switched
        component Animator
            controller figure
        component AnimSwitcher
            Targets .
            OffAnim off
            OnAnim on
    object Worker
        component Animator
            controller figure
    object Caller
        component Animator
            controller caller
        component AnimationEventPasser
            singleUse yes
        component SoundEventHandler
        component ProduceAnimator
            personage Worker
        component AnimatorParticleController
        object Steam
            component ParticleEffect
                playsByItself no

    # What is seen.
    object House
        component SpriteRenderer
        component HouseView
            TargetImage .
    object Sorted
        component SpriteRenderer
        component AnimatableSortingOrder
    object Deep
        component DepthOffset
            Value 2
    object Text
        component WorldText
        component TextMeshLocale
            tag failneedparent
    object Border
        object Fence
        component ZoneBorder
            trans Fence
    object Elsewhere
        component Plugin
            platforms IOS
    object Lamp
        component PrefabSpawner
            Prefab sheep_look
            Position 0 1 0

    # Where an author sees stages that belong together.
    object Stages
        component TutorialStageView
            Transform Turning
        component TutorialPrefab
            View .

    # What is touched.
    object Fixed
        component MapObject
        component MapObjectSettings
            Draggable no
    object Bell
        component OnTapListener
    object Rope
        component TapPasser
            Target Bell
)";

struct SceneParts : TestTown {
    SceneParts() {
        Audio::Open("content/sounds");
        watch = Log::Watch([this](LogType, std::string_view line) {
            if (line.ends_with("hen")) isHenTold = true;
        });
        CHECK(Content::Read(scene, "scene"));
        parts = Content::Template("parts")->Copy();
        Scenes::Active()->Add(parts);
    }
    ~SceneParts() { Audio::Close(); }

    template <class T>
    T& The() {
        return *parts->GetComponentInChildren<T>(true);
    }
    SceneObject& Part(const char* name) { return *parts->FindChild(name); }
    std::string State(const char* name) { return Part(name).GetComponent<Animator>()->StateName(); }

    Ref<SceneObject> parts;
    // Other threads write lines too.
    std::atomic<bool> isHenTold = false;
    std::shared_ptr<void> watch;
};

}  // namespace

TEST_CASE_FIXTURE(SceneParts, "What authors can put into a scene does its work there") {
    ExpectError("There is no scene \"nowhere\"");
    int calls = 0;
    The<AnimationEventPasser>().OnAnimationEvent = [&] { ++calls; };
    The<AnimatableSortingOrder>().sortingLayer = 7.9f;
    Frames(60);
    auto points = [&](const char* name, const Vector3& way) {
        return Vector3::Distance(Part(name).Rotation() * Vector3::Right(), way) < 0.1f;
    };
    CHECK(points("Turning", {0, 1, 0}));
    CHECK(points("Spinning", {0, 0, -1}));
    CHECK(Part("Flowing").GetComponent<MeshRenderer>()->textureOffsets[0].x ==
          doctest::Approx(0.5f).epsilon(0.1));
    CHECK(Part("Line").GetComponent<LineRenderer>()->points[1] == Part("Turning").Position());
    CHECK(Part("Aside").LocalPosition().x != 0);
    CHECK_FALSE(Part("Aside").GetComponent<RandomOffset>());

    CHECK(std::string("1234").find(State("Dancer")) != std::string::npos);
    CHECK(State("Chooser") == "2");
    CHECK(State("Switched") == "off");
    The<AnimSwitcher>().Show();
    CHECK(State("Switched") == "on");
    CHECK(State("Worker") == "start");
    CHECK(calls == 1);
    CHECK(Audio::IsPlaying("cow"));
    CHECK(Part("Caller").GetComponentInChildren<ParticleEffect>()->IsAlive());

    EntityBase* mill = Player::Current()->Entities->GetEntity("mill");
    The<HouseView>().Init(mill, mill->EntityData());
    CHECK(Part("House").GetComponent<SpriteRenderer>()->sprite == mill->EntityData()->icon);
    CHECK(Part("Sorted").GetComponent<SpriteRenderer>()->sortingOrder == 7);
    CHECK(Part("Text").GetComponent<WorldText>()->text == "It needs a free pen");
    CHECK_FALSE(parts->FindChild("Elsewhere"));
    CHECK(Part("Lamp").GetChild(0)->LocalPosition() == Vector3(0, 1, 0));
    CHECK_FALSE(Part("Fixed").GetComponent<MapObject>()->Draggable);

    Vector3 before = Part("Deep").Position();
    The<DepthOffset>().Apply();
    CHECK(Vector3::Distance(Part("Deep").Position(), before) == doctest::Approx(2));

    The<ZoneBorder>().SetEnabled(false);
    CHECK_FALSE(Part("Border").GetChild(0)->IsActive());

    Part("Reset").SetLocalScale({2, 2, 2});
    Part("Reset").SetLocalPosition({5, 0, 0});
    Part("Reset").SetActive(false);
    Part("Reset").SetActive(true);
    CHECK(Part("Reset").LocalScale() == Vector3::One());
    CHECK(Part("Reset").LocalPosition() == Vector3(5, 0, 0));

    CHECK(The<TutorialPrefab>().GetNode() == &Part("Turning"));

    The<OnTapListener>().onTap = [&] { ++calls; };
    The<TapPasser>().OnTap();
    CHECK(calls == 2);

    CHECK(The<DropTargetSample>().GetTarget() == &Part("Signs"));
    CHECK(The<CharacterPrefabs>().GetNamesWithNull() == std::vector<std::string>{"Default", "Sheep"});
    SceneObject* water = Scenes::Find("Ground/Water");
    The<WaterConfig>().CheckWater();
    CHECK_FALSE(water->IsActive());

    Pool* pool = Pools::Get("particles");
    Ref<SceneObject> sparks = pool->Spawn("sparks");
    sparks->GetComponent<SpawnableParticles>()->SetTarget(&Part("Fixed"));
    Frames(5);
    CHECK(sparks->Position() == Part("Fixed").Position());
    Frames(90);
    CHECK_FALSE(sparks->IsActive());
    CHECK(isHenTold);
}
