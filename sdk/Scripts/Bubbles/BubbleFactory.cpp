#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/interface/Button.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scene.h"
#include "sdk/Scripts/Bubbles/Bubbles.h"
#include "sdk/Scripts/Bubbles/CoinsBubble.h"
#include "sdk/Scripts/Bubbles/ProgressBubble.h"
#include "sdk/Scripts/Bubbles/TextBubble.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

// ---- Copies of the templates ----

// In the scene at once, so that its routines and animations run.
SceneObject* Bubbles::CopyOf(const SceneObject* original) {
    return original ? Scenes::Active()->Add(original->Copy()) : nullptr;
}

void Bubbles::ReportMissing(const SceneObject* original, const std::string& kind) {
    Log::Warning("The bubble template " + original->name + " has no " + kind + ".");
}

Ref<Bubble> Bubbles::BPrefab(const SceneObject* original) {
    SceneObject* copy = CopyOf(original);
    return copy ? Extensions::GetComponentForced<Bubble>(copy) : nullptr;
}

// Without the service, or without the template, there is no bubble.
template <class T>
Ref<T> Bubbles::Make(Ref<SceneObject> Bubbles::*original) {
    return instance ? MakeBubble<T>(instance.Get()->*original) : nullptr;
}

Ref<IconBubble> Bubbles::MakeIcon(Ref<SceneObject> Bubbles::*original, const Sprite* sprite, Action action) {
    Ref<IconBubble> bubble = Make<IconBubble>(original);
    if (bubble) bubble->Set(sprite, std::move(action));
    return bubble;
}

Ref<IconBubble> Bubbles::BIcon(const Sprite* sprite, Action action) {
    return MakeIcon(&Bubbles::BubbleIconPrefab, sprite, std::move(action));
}
Ref<IconBubble> Bubbles::BIcon(::Icons icon, Action action) {
    return BIcon(GetSprite(icon), std::move(action));
}

Ref<IconBubble> Bubbles::BDrop(const Sprite* sprite, Action action) {
    Ref<IconBubble> bubble = MakeIcon(&Bubbles::BubbleDropPrefab, sprite, std::move(action));
    Ref<Animator> animator = bubble ? bubble->GetComponent<Animator>() : nullptr;
    if (animator) {
        animator->CrossFade("start", 0);
        StartRoutine(bubble, StartAnimation(animator, "on"));
    }
    return bubble;
}

// Several that are shown together don't move in step.
Routine Bubbles::StartAnimation(Ref<Animator> animator, std::string state) {
    co_await Seconds(Random::Range(0.0f, 1.0f));
    animator->CrossFade(state, 0);
}

Ref<IconBubble> Bubbles::BButton(const Sprite* sprite, Action action) {
    return MakeIcon(&Bubbles::BubbleButtonIconPrefab, sprite, std::move(action));
}

Ref<IconBubble> Bubbles::BCustom(const Sprite* sprite, Action action) {
    return MakeIcon(&Bubbles::BubbleCustomButtonPrefab, sprite, std::move(action));
}
Ref<IconBubble> Bubbles::BCustom(::Icons icon, Action action) {
    return BCustom(GetSprite(icon), std::move(action));
}

Ref<ProgressBubble> Bubbles::BProgress(float progress) {
    Ref<ProgressBubble> bubble = Make<ProgressBubble>(&Bubbles::BubbleProgressPrefab);
    if (bubble) bubble->Set(progress);
    return bubble;
}
Ref<ProgressBubble> Bubbles::BProgress(Event<float>& progress) {
    Ref<ProgressBubble> bubble = BProgress(0.0f);
    if (bubble) progress.Add(bubble.Get(), &ProgressBubble::Set);
    return bubble;
}

Ref<TextBubble> Bubbles::BText(float bonus) {
    Ref<TextBubble> bubble = Make<TextBubble>(&Bubbles::BubbleText);
    if (bubble) bubble->Set(bonus);
    return bubble;
}

Ref<CoinsBubble> Bubbles::BCoin() {
    return Make<CoinsBubble>(&Bubbles::CoinBubblePrefab);
}
Ref<CoinsBubble> Bubbles::BGood() {
    return Make<CoinsBubble>(&Bubbles::GoodsBubblePrefab);
}
Ref<BubbleButton> Bubbles::BZzz() {
    return Make<BubbleButton>(&Bubbles::ZzzBubblePrefab);
}
Ref<Bubble> Bubbles::BClock() {
    return Make<Bubble>(&Bubbles::BubbleClock);
}
Ref<Bubble> Bubbles::BSmile() {
    return instance ? BPrefab(instance->BubbleSmile) : nullptr;
}

const Sprite* Bubbles::GetSprite(::Icons icon) {
    return instance ? Extensions::Get(instance->Icons, int(icon)) : nullptr;
}

SceneObject* Bubbles::GetShine() {
    return instance ? instance->BubbleShinePrefab.Get() : nullptr;
}

// ---- Ready-made groups ----

BubbleGroup* Bubbles::ShowIcon(SceneObject* root, const Sprite* sprite, Action action) {
    return root ? ShowCustom(root, "_icon", {BIcon(sprite, std::move(action))}) : nullptr;
}
BubbleGroup* Bubbles::ShowIcon(SceneObject* root, ::Icons icon, Action action) {
    return ShowIcon(root, GetSprite(icon), std::move(action));
}
BubbleGroup* Bubbles::ShowIcon(SceneObject* root, const Sprite* sprite, Action action, float time) {
    Ref<BubbleGroup> group = ShowIcon(root, sprite, std::move(action));
    Hide(group, time);
    return group;
}
BubbleGroup* Bubbles::ShowIcon(SceneObject* root, ::Icons icon, Action action, float time) {
    return ShowIcon(root, GetSprite(icon), std::move(action), time);
}

void Bubbles::HideIcon(SceneObject* root) {
    Hide(root, "_icon");
}

BubbleGroup* Bubbles::ShowConfirm(SceneObject* root, Action flip) {
    if (!root) return nullptr;
    if (BubbleGroup* shown = Get(root, "Confirm")) return shown;
    // The empty place keeps the button to the left of the building.
    Ref<Bubble> button = BButton(GetSprite(::Icons::flip), std::move(flip));
    BubbleGroup* group = ShowCustom(root, "Confirm", 5, {button, nullptr});
    SceneObject* object = group->GetObject();
    object->SetPosition(object->Position() + object->Rotation() * Vector3(0, 1.15f, 0));
    return group;
}

void Bubbles::HideConfirm(SceneObject* root) {
    Hide(root, "Confirm");
}

SceneObject* Bubbles::AttachShine(SceneObject* target, const Vector3& position) {
    SceneObject* shine = CopyOf(GetShine());
    if (!shine) return nullptr;
    shine->SetParent(target);
    shine->SetLocalPosition(position);
    shine->SetLocalScale({1, 1, 1});
    shine->SetRotation({});
    return shine;
}

void Bubbles::ShowShine(SceneObject* root) {
    if (!root) return;
    // One is enough, however many products shine.
    if (SceneObject* shown = root->FindChild("shine")) return shown->SetActive(true);
    if (SceneObject* shine = AttachShine(root, {0, 0, 0.1f})) shine->name = "shine";
}

Ref<Button> Bubbles::ButtonOfTwo(SceneObject* root, std::size_t index) {
    std::vector<IconBubble*> bubbles = GetBubbles<IconBubble>(root, true);
    return bubbles.size() == 2 ? bubbles[index]->GetComponent<Button>() : nullptr;
}
