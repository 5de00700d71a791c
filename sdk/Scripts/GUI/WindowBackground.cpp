#include "sdk/Scripts/GUI/WindowBackground.h"

#include "engine/base/Static.h"
#include "engine/interface/GraphicRaycaster.h"
#include "engine/interface/Image.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/MenuBase.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

namespace {
::Instance<WindowBackground> instance;
}

Ref<WindowBackground> WindowBackground::Instance() {
    if (!instance && GUIManager::Instance()) {
        instance.TakeLatest(
            GUIManager::Instance()->GetObject()->GetComponentInChildren<WindowBackground>(true));
    }
    return instance;
}

void WindowBackground::OnWake() {
    instance.TakeIfNone(this);
    backImage = GetComponent<Image>();
    // The fade is the group's; the image's own colour says whether it can be seen at all.
    Extensions::GetComponentForced<WidgetGroup>(GetObject());
    alphaTweener = Tween::Of<TweenAlpha>(GetObject());
    alphaTweener->duration = 0.2f;
}

void WindowBackground::Show(bool show, WindowBase* window) {
    if (!show) return Close();
    if (WindowBackground* background = Instance()) background->ShowBehind(window->GetObject(), shadow);
}

void WindowBackground::ShowTransparent(WindowBase* window) {
    if (WindowBackground* background = Instance()) background->ShowBehind(window->GetObject(), transparent);
}

void WindowBackground::Show(bool show, MenuBase* menu) {
    if (!show) return Close();
    if (WindowBackground* background = Instance()) background->ShowBehind(menu->GetObject(), transparent);
}

void WindowBackground::ShowBehind(SceneObject* element, const Color& color) {
    SceneObject* own = GetObject();
    if (!own->IsActiveInScene()) {
        own->SetActive(true);
        alphaTweener->ResetToBeginning();
    }
    GetComponent<WidgetGroup>()->IgnoreQuickTap();
    backImage->SetEnabled(true);
    backImage->color = color;
    alphaTweener->onFinished.Clear();
    alphaTweener->PlayForward();
    own->SetParent(element->GetParent(), Keep::Local);
    // Directly before the element: coming from behind it, it takes the element's place and pushes it on.
    int place = element->SiblingIndex();
    own->SetSiblingIndex(own->SiblingIndex() < place ? place - 1 : place);
}

void WindowBackground::Close() {
    WindowBackground* background = Instance();
    if (!background || !background->alphaTweener) return;
    TweenAlpha& tween = *background->alphaTweener;
    tween.onFinished.Clear();
    tween.onFinished.Add(background, [background] {
        background->backImage->SetEnabled(false);
        background->backImage->color = transparent;
    });
    tween.PlayReverse();
}

void WindowBackground::OnPointerClick(PointerEvent& event) {
    if (GUIManager::IsRoadEditing()) {
        if (IsAlone(event.position)) MapClick(event.position);
    } else if (GUIManager::AnyWindowsOpened(true, false)) {
        GUIManager::CloseAllWindows(false);
        Close();
    }
}

void WindowBackground::OnScroll(PointerEvent& event) {
    auto camera = GameCamera::instance();
    if (camera && GUIManager::IsRoadEditing()) camera->TurnWheel(event.scroll);
}

bool WindowBackground::IsAlone(Vector2 position) const {
    PointerEvent event;
    event.position = position;
    std::vector<RaycastResult> touched = Pointer::Raycast(event);
    return touched.size() == 1 && touched.front().object == GetObject();
}
