#pragma once

#include "engine/base/Color.h"
#include "engine/base/Event.h"
#include "engine/base/Vector2.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/Component.h"

class Image;
class MenuBase;
class TweenAlpha;
class WindowBase;

// The layer behind the window that owns it. It catches taps, also where it can't be seen.
class WindowBackground : public Component, public IPointerClick, public IScroll {
public:
    static constexpr Color shadow{1, 1, 1, 1};
    static constexpr Color transparent{0, 0, 0, 0};

    // Gets taps on the town while roads are being edited; the position counts from the bottom left.
    Event<Vector2> MapClick;

    static Ref<WindowBackground> Instance();
    static void Show(bool show, WindowBase* window);
    static void ShowTransparent(WindowBase* window);
    static void Show(bool show, MenuBase* menu);
    static void Close();

    void OnWake() override;
    void OnPointerClick(PointerEvent& event) override;
    // While roads are being edited, the wheel is for the town.
    void OnScroll(PointerEvent& event) override;
    // Neither before nor behind it is there anything to touch.
    bool IsAlone(Vector2 position) const;

private:
    void ShowBehind(SceneObject* element, const Color& color);

    Ref<Image> backImage;
    Ref<TweenAlpha> alphaTweener;
};
