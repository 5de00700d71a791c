#pragma once

#include <functional>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class EntityBase;
class iComponentData;

// Marks the button of a window that finishes work early, so that a lesson can find the one on show and what
// it is for.
class UISpeedUpButton : public Component {
public:
    using Entities = std::vector<EntityBase*>;

    // In the order in which they came into sight.
    inline static Static<std::vector<Ref<UISpeedUpButton>>> Visible;
    // Single slots, for the lesson that waits. A button is told of once its window is open.
    inline static Static<std::function<void()>> OnShow;
    inline static Static<std::function<void()>> OnHide;

    // Of several buttons the highest counts.
    int index = 0;

    // None when no button is visible.
    static UISpeedUpButton* Current();
    // Whether the current button is for one of them.
    static bool GotTarget(const Entities& entities);
    static bool GotTarget(const std::vector<iComponentData*>& components);
    Entities GetTargets() const;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine Announce();

    // Which contain it, the nearest first.
    std::vector<Ref<WindowBase>> TargetWindows;
};
