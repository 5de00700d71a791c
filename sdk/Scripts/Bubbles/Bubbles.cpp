#include "sdk/Scripts/Bubbles/Bubbles.h"

#include <cmath>

#include "engine/base/Fields.h"
#include "engine/motion/Animator.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "sdk/Scripts/Bubbles/BubbleNode.h"
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

namespace {

constexpr const char* nodeName = "bubble node";

}  // namespace

void Bubbles::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("BubbleIconPrefab", BubbleIconPrefab)("BubbleProgressPrefab", BubbleProgressPrefab);
    fields("BubbleCustomButtonPrefab", BubbleCustomButtonPrefab);
    fields("BubbleButtonIconPrefab", BubbleButtonIconPrefab)("CoinBubblePrefab", CoinBubblePrefab);
    fields("GoodsBubblePrefab", GoodsBubblePrefab)("ZzzBubblePrefab", ZzzBubblePrefab);
    fields("BubbleSmile", BubbleSmile)("BubbleShinePrefab", BubbleShinePrefab)("BubbleText", BubbleText);
    fields("BubbleDropPrefab", BubbleDropPrefab)("BubbleClock", BubbleClock)("Icons", Icons);
}

void Bubbles::OnWake() {
    instance.TakeLatest(this);
}

// ---- Nodes ----

SceneObject* Bubbles::GetBubbleNode(SceneObject* root, const Vector3& offset) {
    if (!root || root->name == nodeName) return root;
    if (SceneObject* node = root->FindChild(nodeName)) return node;
    auto* node = Create<SceneObject>(nodeName);
    node->AddComponent<BubbleNode>();
    Billboard::ApplyBillboardRotation(node, nullptr, false, false, false);
    // Who has just appeared is still growing. The node must not grow with him.
    Vector3 present = root->LocalScale();
    root->SetLocalScale(TweenScaleMulti::FinalScale(root));
    Vector3 scale = root->Scale();
    if (scale.SquaredLength() > 0.001f) {
        node->SetPosition(root->Position() + offset);
        node->SetParent(root, Keep::World);
    } else {
        node->SetLocalPosition(offset);
        node->SetParent(root, Keep::Local);
    }
    root->SetLocalScale(present);
    node->AddComponent<Billboard>();
    return node;
}

BubbleNode* Bubbles::GetBubbleNodeMono(SceneObject* root) {
    SceneObject* node = GetBubbleNode(root);
    if (!node) return nullptr;
    // A node that was authored with its view may lack it.
    return Extensions::GetComponentForced<BubbleNode>(node);
}

void Bubbles::StopNodeRoutines(SceneObject* root) {
    if (BubbleNode* node = GetBubbleNodeMono(root)) StopRoutines(node);
}

// ---- Groups ----

BubbleGroup* Bubbles::ShowCustom(SceneObject* root, const std::string& name, float spacing,
                                 const BubbleList& bubbles) {
    SceneObject* node = GetBubbleNode(root);
    if (!node) return nullptr;
    DisableGroup(node, 0);
    auto* object = Create<SceneObject>(name);
    BubbleSetParent(object, node);
    object->SetSiblingIndex(0);
    auto* group = object->AddComponent<BubbleGroup>();
    for (std::size_t i = 0; i < bubbles.size(); ++i) {
        if (!bubbles[i]) continue;
        float angle = (float(1 - int(bubbles.size())) / 2 + float(i)) * bubbleSpacing;
        SceneObject* bubble = bubbles[i]->GetObject();
        BubbleSetParent(bubble, object);
        bubble->SetLocalPosition({spacing * std::sin(angle), spacing * (std::cos(angle) - 1), 0});
        bubbles[i]->Owner = group;
        bubbles[i]->SetRotation(angle * Maths::DegreesPerRadian);
    }
    group->bubbles = bubbles;
    return group;
}

Ref<BubbleGroup> Bubbles::Get(SceneObject* root, std::string_view name) {
    SceneObject* node = GetBubbleNode(root);
    if (!node) return nullptr;
    for (const Ref<SceneObject>& child : node->Children()) {
        if (child->name == name) return child->GetComponent<BubbleGroup>();
    }
    return nullptr;
}

void Bubbles::Hide(BubbleGroup* group, float time) {
    if (group) HideGroup(group->GetObject(), time);
}

void Bubbles::Hide(SceneObject* root, std::string_view name, float time) {
    Hide(Get(root, name), time);
}

void Bubbles::Hide(SceneObject* root) {
    SceneObject* node = GetBubbleNode(root);
    if (!node || node->ChildCount() == 0) return;
    DestroyNow(node->GetChild(0));
    EnableGroup(node, 0);
}

void Bubbles::HideGroup(SceneObject* group, float time) {
    if (!group || group->ChildCount() == 0) return;
    if (time > 0) {
        StartRoutine(instance.Get(), DestroyGroupIn(group, time));
        return;
    }
    SceneObject* node = group->GetParent();
    if (node) EnableGroup(node, group->SiblingIndex() + 1);
    DestroyNow(group);
}

Routine Bubbles::DestroyGroupIn(Ref<SceneObject> group, float time) {
    co_await Seconds(time);
    HideGroup(group, 0);
}

void Bubbles::SetGroupActive(SceneObject* node, int index, bool isActive) {
    if (index < node->ChildCount()) node->GetChild(index)->SetActive(isActive);
}

void Bubbles::BubbleSetParent(SceneObject* object, SceneObject* target) {
    object->SetParent(target, Keep::Local);
    object->SetLocalPosition({});
    object->SetLocalRotation({});
    object->SetLocalScale({1, 1, 1});
}

void Bubbles::HideAll(SceneObject* root, bool useDelay) {
    BubbleNode* mono = GetBubbleNodeMono(root);
    if (!mono) return;
    if (useDelay && mono->IsRunning()) {
        StopRoutines(mono);
        StartRoutine(mono, FadeAndClear(mono->GetObject()));
        return;
    }
    Clear(mono->GetObject());
}

Routine Bubbles::FadeAndClear(Ref<SceneObject> node) {
    if (FadeOut(node) > 0) {
        co_await Seconds(1);
    } else {
        co_await NextFrame();
    }
    Clear(node);
}

void Bubbles::HideBubble(Bubble* bubble) {
    // Also when it is covered meanwhile.
    if (bubble) StartRoutine(instance.Get(), FadeAndDestroy(bubble->GetObject()));
}

Routine Bubbles::FadeAndDestroy(Ref<SceneObject> bubble) {
    if (FadeOut(bubble) > 0) co_await Seconds(1);
    DestroyNow(bubble);
}

void Bubbles::Clear(SceneObject* node) {
    // Those of a scene that ends are going already, and stay until all of it has gone.
    std::vector<Ref<SceneObject>> bubbles(node->Children().begin(), node->Children().end());
    for (const Ref<SceneObject>& bubble : bubbles) DestroyNow(bubble);
}

int Bubbles::FadeOut(SceneObject* object) {
    std::vector<Animator*> animators = object->GetComponentsInChildren<Animator>();
    for (Animator* animator : animators) animator->CrossFade("off", 0);
    return int(animators.size());
}
