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
    Classes::Add<ObjectParticle, Component>();
    Classes::Add<TentGenerator, Component>();
    Classes::Add<SceneAddLoader, Component>();
    Classes::Add<SpriteSetter, Component>();
    Classes::Add<TapPasser, Component>();
    Classes::Add<AnimationEventPasser, Component>();
    Classes::Add<AnimatorParticleController, Component>();
    Classes::Add<AnimatorResetter, Component>();
    Classes::Add<RandomAnimator, Component>();
    Classes::Add<TimerInAnimation, Component>();
    Classes::Add<EntityCollectableAnimations, Component>();
    Classes::Add<TransformResetter, Component>();
    Classes::Add<PrefabSpawner, Component>();
    Classes::Add<NotForWeb, Component>();
    Classes::Add<ShopPackTester, Component>();

    Classes::Add<PopOnEnable, Component>();
    Classes::Add<AnimJumping, PopOnEnable>();
    Classes::Add<BatchAnimatorBase, Component>();
    Classes::Add<AnimSwitcher, BatchAnimatorBase>();
    Classes::Add<BatchShower, BatchAnimatorBase>();
    Classes::Add<BatchReplacer, BatchAnimatorBase>();
}
