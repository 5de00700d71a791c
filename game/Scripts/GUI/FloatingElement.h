#pragma once

#include <vector>

#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"
#include "engine/motion/Easing.h"
#include "game/Scripts/Pool/SpawnableUI.h"

class RectangleNode;
class SceneObject;
class TweenAlpha;

// Where the target of a floating widget is: on the screen for widgets, or else in the town.
enum class UISpace { ScreenSpace, WorldSpace };

struct TargetElement {
    TargetElement() = default;
    // The offset counts in halves of a widget's size from its middle, and in the town in units.
    TargetElement(SceneObject* target, const Vector3& offset, Easing::EaseFunction easer);

    Ref<SceneObject> Target;
    Vector3 Offset;
    UISpace Space = UISpace::WorldSpace;
    // The way to the next one.
    Easing::EaseFunction Tweener = Easing::linear;
};

// A widget that stays over its target, or goes along several.
class FloatingElement : public SpawnableUI {
public:
    // No other widget has taken the focus.
    bool IsActive = true;
    // Its owner lets it show.
    bool IsVisible = true;

    void OnWake() override;
    void OnEnabled() override;
    void UpdateLate() override;

    // The nearest one when there is none at the index.
    const TargetElement& GetTarget(int index) const;
    SceneObject* Target() const { return GetTarget(0).Target; }
    int TargetCount() const { return int(Targets.size()); }
    // Along the targets, whose numbers are whole.
    float CurrentTarget() const { return currentTarget; }
    void SetCurrentTarget(float value);

    // Forgets other targets. Over a widget in a window it is drawn right above that window.
    virtual void Set(SceneObject* target, const Vector3& offset, Easing::EaseFunction easer);
    virtual void Add(SceneObject* target, const Vector3& offset, Easing::EaseFunction easer);
    void Show();
    // Back to its pool.
    void Hide();

    // In the rectangle's own units, from its pivot.
    static Vector2 GetPosition(const TargetElement& target, const RectangleNode& uiTarget);

protected:
    virtual void OnShow() {}
    virtual void OnHide() {}
    // Before it is placed.
    virtual void OnUpdate(const TargetElement& /*left*/, const TargetElement& /*right*/, float /*mix*/) {}

private:
    // Leaves out those that can't be seen, such as a cell of a closed window.
    const TargetElement& ShownTarget(int index) const;

    std::vector<TargetElement> Targets;
    float currentTarget = 0;
    Ref<TweenAlpha> alphaTweener;
};
