#include "sdk/Scripts/GUI/WindowBase.h"

#include "engine/base/Fields.h"
#include "engine/interface/WidgetGroup.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GUIVignette.h"
#include "sdk/Scripts/GUI/WindowBackground.h"
#include "sdk/Scripts/Map/ComponentMapObjectData.h"
#include "sdk/Scripts/Tools/Events.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void WindowBase::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("settings", settings);
    fields.Method("OnShow", this, &WindowBase::OnShow).Method("OnHide", this, &WindowBase::OnHide);
    fields.Method("AnimatorFinish", this, &WindowBase::AnimatorFinish);
    fields.Method("CallShowAnimation", this, &WindowBase::CallShowAnimation);
}

void WindowBase::Initialize() {
    animator = GetComponent<ClipPlayer>();
    if (!animator) return;
    animator->onFinish.Add(this, [this](const std::string& clip) {
        if (clip == "Hide") AnimatorFinish();
    });
}

bool WindowBase::Open() {
    using Extensions::FuncMode;
    if (IsOpened() || !TryOpen()) return false;
    if (!Extensions::Execute(CanOpen, this, FuncMode::All, true)) return false;
    if (!Extensions::Execute(CanOpenGlobal, this, FuncMode::All, true)) return false;
    if (!Has(WindowSettings::NoCloseallOnOpen)) GUIManager::CloseAllWindows(false);

    isClosing = false;
    Extensions::GetComponentForced<WidgetGroup>(GetObject())->usable = true;
    IgnoreQuickTap();
    GetObject()->SetActive(true);
    CallShowAnimation();
    if (!Has(WindowSettings::HideDarkBack)) {
        if (Has(WindowSettings::UseVignetteBack)) GUIVignette::Show(1);
        ShowBackdrop();
    }
    if (Has(WindowSettings::HideMainUI)) UIEventManager::SetUIHidden(true, this);
    AddOpened();
    try {
        OnOpen();
    } catch (...) {
        // What it shows isn't what it would do, as with a damaged template.
        Close(true);
        throw;
    }
    // It may have found nothing to show.
    if (IsOpened()) CallOpened();
    return true;
}

bool WindowBase::Has(WindowSettings flags) const {
    return Extensions::CheckFlag(settings, flags);
}

std::function<void()> WindowBase::WayBackTo(EntityBase* entity) {
    return [entity = Ref(entity)] {
        auto data = entity ? entity->GetData<ComponentMapObjectData>() : nullptr;
        if (data && data->mapObject) data->OnObjectSelect();
    };
}

void WindowBase::IgnoreQuickTap() {
    if (auto group = GetComponent<WidgetGroup>()) group->IgnoreQuickTap();
}

void WindowBase::ShowBackdrop() {
    if (Has(WindowSettings::UseTransparentBack)) {
        WindowBackground::ShowTransparent(this);
    } else if (!Has(WindowSettings::UseVignetteBack)) {
        WindowBackground::Show(true, this);
    }
}

void WindowBase::Close(bool forced) {
    if (!IsOpened()) {
        if (GetObject()->IsActive()) GetObject()->SetActive(false);
        return;
    }
    if (!forced && !TryClose()) return;
    isClosing = true;
    // A second tap must not pay again while the hide clip plays.
    Extensions::GetComponentForced<WidgetGroup>(GetObject())->usable = false;
    if (!animator || !animator->Play("Hide")) AnimatorFinish();
    AddClosed();
    GiveBackdropBack();
    if (Has(WindowSettings::HideMainUI)) UIEventManager::SetUIHidden(false, this);
    // Whatever fails in here, the queue and the quests must hear that the window is gone.
    Hooks::Guard("OnClose", this, [this] { OnClose(); });
    CallClosed();
}

// To the newest window that stays and has one.
void WindowBase::GiveBackdropBack() {
    WindowBase* owner = nullptr;
    bool usesVignette = false;
    for (WindowBase* window : Opened()) {
        usesVignette |= window->Has(WindowSettings::UseVignetteBack);
        if (!window->Has(WindowSettings::HideDarkBack)) owner = window;
    }
    if (!usesVignette) GUIVignette::Hide(1);
    if (owner) {
        owner->ShowBackdrop();
    } else {
        WindowBackground::Show(false, this);
    }
}

void WindowBase::CloseNow() {
    Close(false);
    AnimatorFinish();
}

void WindowBase::AnimatorFinish() {
    if (!isClosing) return;
    isClosing = false;
    OnAnimatorFinish();
    if (GetObject()->IsActive()) GetObject()->SetActive(false);
}

void WindowBase::CallShowAnimation() {
    if (animator) animator->Play("Show");
}

void WindowBase::GUIManager_OnAnyOpen(WindowBase* other) {
    if (other == this || other->Has(WindowSettings::Secondary)) return;
    Close(false);
    GUIManager::OnWindowOpened().Remove(this, &WindowBase::GUIManager_OnAnyOpen);
}
