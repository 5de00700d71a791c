#include "engine/base/ClassInfo.h"
#include "sdk/Folders.h"
#include "sdk/Scripts/Other/AnimationEventPasser.h"
#include "sdk/Scripts/Other/AnimatorParticleController.h"
#include "sdk/Scripts/Other/AnimatorResetter.h"
#include "sdk/Scripts/Other/EntityCollectableAnimations.h"
#include "sdk/Scripts/Other/ObjectParticle.h"
#include "sdk/Scripts/Other/RandomAnimator.h"
#include "sdk/Scripts/Other/SceneAddLoader.h"
#include "sdk/Scripts/Other/ShopPackTester.h"
#include "sdk/Scripts/Other/ShowEffects/AnimJumping.h"
#include "sdk/Scripts/Other/ShowEffects/AnimSwitcher.h"
#include "sdk/Scripts/Other/ShowEffects/BatchReplacer.h"
#include "sdk/Scripts/Other/ShowEffects/BatchShower.h"
#include "sdk/Scripts/Other/SpriteSetter.h"
#include "sdk/Scripts/Other/TapPasser.h"
#include "sdk/Scripts/Other/TentGenerator.h"
#include "sdk/Scripts/Other/TimerInAnimation.h"
#include "sdk/Scripts/Other/TransformResetter.h"
#include "sdk/Scripts/Plugins/NotForWeb.h"
#include "sdk/Scripts/Prefabs/PrefabSpawner.h"

void RegisterSceneScriptClasses() {
    Classes::Add<ObjectParticle, Component>("ObjectParticle");
    Classes::Add<TentGenerator, Component>("TentGenerator");
    Classes::Add<SceneAddLoader, Component>("SceneAddLoader");
    Classes::Add<SpriteSetter, Component>("SpriteSetter");
    Classes::Add<TapPasser, Component>("TapPasser");
    Classes::Add<AnimationEventPasser, Component>("AnimationEventPasser");
    Classes::Add<AnimatorParticleController, Component>("AnimatorParticleController");
    Classes::Add<AnimatorResetter, Component>("AnimatorResetter");
    Classes::Add<RandomAnimator, Component>("RandomAnimator");
    Classes::Add<TimerInAnimation, Component>("TimerInAnimation");
    Classes::Add<EntityCollectableAnimations, Component>("EntityCollectableAnimations");
    Classes::Add<TransformResetter, Component>("TransformResetter");
    Classes::Add<PrefabSpawner, Component>("PrefabSpawner");
    Classes::Add<NotForWeb, Component>("NotForWeb");
    Classes::Add<ShopPackTester, Component>("ShopPackTester");

    Classes::Add<PopOnEnable, Component>("PopOnEnable");
    Classes::Add<AnimJumping, PopOnEnable>("AnimJumping");
    Classes::Add<BatchAnimatorBase, Component>("BatchAnimatorBase");
    Classes::Add<AnimSwitcher, BatchAnimatorBase>("AnimSwitcher");
    Classes::Add<BatchShower, BatchAnimatorBase>("BatchShower");
    Classes::Add<BatchReplacer, BatchAnimatorBase>("BatchReplacer");
}
