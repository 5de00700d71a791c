#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Bubbles/BubbleGroup.h"
#include "sdk/Scripts/Bubbles/IconBubble.h"
#include "sdk/Scripts/Bubbles/Icons.h"

class Animator;
class BubbleNode;
class Button;
class CoinsBubble;
class ProgressBubble;
class Sprite;
class TextBubble;

// Shows small pictures over the objects of the town. Each object has one node for them, with a stack of
// groups of which the newest is seen:
//
//     Bubbles::ShowCustom(entity->BubbleNode(), "ind", {Bubbles::BIcon(Icons::ok, action)});
//
// Where a root is asked for, the object itself or its node may be given. None does nothing.
class Bubbles : public Component {
public:
    using Action = std::function<void()>;
    using BubbleList = std::vector<Ref<Bubble>>;

    // Between neighbours: the arc's radius in units, and 20 degrees in radians.
    static constexpr float bubbleRadius = 3;
    static constexpr float bubbleSpacing = 0.34906587f;
    // How far above an object its bubbles are.
    static constexpr Vector3 nodeOffset{0, 2.65f, 0};

    Ref<SceneObject> BubbleIconPrefab;
    Ref<SceneObject> BubbleProgressPrefab;
    Ref<SceneObject> BubbleCustomButtonPrefab;
    Ref<SceneObject> BubbleButtonIconPrefab;
    Ref<SceneObject> CoinBubblePrefab;
    Ref<SceneObject> GoodsBubblePrefab;
    Ref<SceneObject> ZzzBubblePrefab;
    Ref<SceneObject> BubbleSmile;
    Ref<SceneObject> BubbleShinePrefab;
    Ref<SceneObject> BubbleText;
    Ref<SceneObject> BubbleDropPrefab;
    Ref<SceneObject> BubbleClock;
    // One sprite for each member of the enumeration, in its order.
    std::vector<const Sprite*> Icons;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    // ---- Nodes ----
    // Made when missing, also by every call below.
    static SceneObject* GetBubbleNode(SceneObject* root, const Vector3& offset = nodeOffset);
    static BubbleNode* GetBubbleNodeMono(SceneObject* root);
    static void StopNodeRoutines(SceneObject* root);

    // ---- Groups ----
    // Covers the groups that were there. An empty place in the list stays empty on the arc.
    static BubbleGroup* ShowCustom(SceneObject* root, const std::string& name, float spacing,
                                   const BubbleList& bubbles);
    static BubbleGroup* ShowCustom(SceneObject* root, const std::string& name, const BubbleList& bubbles) {
        return ShowCustom(root, name, bubbleRadius, bubbles);
    }
    static BubbleGroup* ShowCustom(SceneObject* root, float spacing, const BubbleList& bubbles) {
        return ShowCustom(root, "__unnamed", spacing, bubbles);
    }
    static BubbleGroup* ShowCustom(SceneObject* root, const BubbleList& bubbles) {
        return ShowCustom(root, bubbleRadius, bubbles);
    }
    // The newest of the name, seen or not.
    static Ref<BubbleGroup> Get(SceneObject* root, std::string_view name);
    // At once, or after seconds. The group below shows again. One without bubbles stays.
    static void Hide(BubbleGroup* group, float time = 0);
    static void Hide(SceneObject* root, std::string_view name, float time = 0);
    // The newest group, whatever it holds.
    static void Hide(SceneObject* root);
    // With a delay the bubbles fade first.
    static void HideAll(SceneObject* root, bool useDelay);
    // A single one fades; its group stays.
    static void HideBubble(Bubble* bubble);
    // Of the group that is seen, or of all.
    template <class T>
    static std::vector<T*> GetBubbles(SceneObject* root, bool onlyVisible);

    // ---- Bubbles, to be shown with ShowCustom ----
    // None when the template has no such component.
    template <class T>
    static Ref<T> MakeBubble(const SceneObject* original);
    // For templates that their users own.
    static Ref<Bubble> BPrefab(const SceneObject* original);
    static Ref<IconBubble> BIcon(const Sprite* sprite, Action action = {});
    static Ref<IconBubble> BIcon(::Icons icon, Action action = {});
    // A product that waits to be taken.
    static Ref<IconBubble> BDrop(const Sprite* sprite, Action action = {});
    static Ref<IconBubble> BButton(const Sprite* sprite, Action action = {});
    static Ref<IconBubble> BCustom(const Sprite* sprite, Action action = {});
    static Ref<IconBubble> BCustom(::Icons icon, Action action = {});
    // From 0 to 1.
    static Ref<ProgressBubble> BProgress(float progress);
    // Follows the event.
    static Ref<ProgressBubble> BProgress(Event<float>& progress);
    static Ref<TextBubble> BText(float bonus);
    static Ref<CoinsBubble> BCoin();
    static Ref<CoinsBubble> BGood();
    // Of a building that stands idle.
    static Ref<BubbleButton> BZzz();
    static Ref<Bubble> BClock();
    static Ref<Bubble> BSmile();
    // None when the table has no such sprite.
    static const Sprite* GetSprite(::Icons icon);
    static SceneObject* GetShine();

    // ---- Ready-made groups ----
    static BubbleGroup* ShowIcon(SceneObject* root, const Sprite* sprite, Action action = {});
    static BubbleGroup* ShowIcon(SceneObject* root, ::Icons icon, Action action = {});
    // Gone after the time in seconds.
    static BubbleGroup* ShowIcon(SceneObject* root, const Sprite* sprite, Action action, float time);
    static BubbleGroup* ShowIcon(SceneObject* root, ::Icons icon, Action action, float time);
    static void HideIcon(SceneObject* root);
    // The button that turns a building while it is being placed. The group that is there already is answered
    // as it is.
    static BubbleGroup* ShowConfirm(SceneObject* root, Action flip);
    static void HideConfirm(SceneObject* root);
    static void ShowShine(SceneObject* root);
    static SceneObject* AttachShine(SceneObject* target, const Vector3& position);
    // The two buttons of a visible group of two.
    static Ref<Button> GetConfirmBubble(SceneObject* root) { return ButtonOfTwo(root, 0); }
    static Ref<Button> GetCancelBubble(SceneObject* root) { return ButtonOfTwo(root, 1); }

private:
    // How many animators below the object began to fade.
    static int FadeOut(SceneObject* object);
    static Routine FadeAndDestroy(Ref<SceneObject> bubble);
    static SceneObject* CopyOf(const SceneObject* original);
    template <class T>
    static Ref<T> Make(Ref<SceneObject> Bubbles::*original);
    static void ReportMissing(const SceneObject* original, const std::string& kind);
    static Ref<IconBubble> MakeIcon(Ref<SceneObject> Bubbles::*original, const Sprite* sprite, Action action);
    static void EnableGroup(SceneObject* node, int index) { SetGroupActive(node, index, true); }
    static void DisableGroup(SceneObject* node, int index) { SetGroupActive(node, index, false); }
    static void SetGroupActive(SceneObject* node, int index, bool isActive);
    static void BubbleSetParent(SceneObject* object, SceneObject* target);
    static void HideGroup(SceneObject* group, float time);
    static void Clear(SceneObject* node);
    static Routine DestroyGroupIn(Ref<SceneObject> group, float time);
    static Routine FadeAndClear(Ref<SceneObject> node);
    static Routine StartAnimation(Ref<Animator> animator, std::string state);
    static Ref<Button> ButtonOfTwo(SceneObject* root, std::size_t index);

    inline static Instance<Bubbles> instance;
};

template <class T>
std::vector<T*> Bubbles::GetBubbles(SceneObject* root, bool onlyVisible) {
    std::vector<T*> found;
    SceneObject* node = GetBubbleNode(root);
    if (!node) return found;
    for (const Ref<SceneObject>& child : node->Children()) {
        auto group = child->GetComponent<BubbleGroup>();
        if (!group || (onlyVisible && !child->IsActive())) continue;
        std::vector<T*> bubbles = group->template GetBubbles<T>();
        found.insert(found.end(), bubbles.begin(), bubbles.end());
        if (onlyVisible) break;
    }
    return found;
}

template <class T>
Ref<T> Bubbles::MakeBubble(const SceneObject* original) {
    SceneObject* copy = CopyOf(original);
    if (!copy) return nullptr;
    Ref<T> bubble = copy->GetComponent<T>();
    if (bubble) return bubble;
    ReportMissing(original, ClassInfo::Of<T>().name);
    DestroyNow(copy);
    return nullptr;
}
