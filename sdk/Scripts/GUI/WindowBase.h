#pragma once

#include <functional>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/GUI/GUIElement.h"
#include "sdk/Scripts/GUI/WindowSettings.h"

class ClipPlayer;
class EntityBase;

// A window of the game. Its "Show" and "Hide" clips, if it has a clip player, are played on its own object.
class WindowBase : public GUIElement<WindowBase> {
public:
    // Every handler must agree; all are asked.
    inline static Static<ConsentEvent<WindowBase*>> CanOpenGlobal;
    ConsentEvent<WindowBase*> CanOpen;

    WindowSettings settings = WindowSettings::Normal;

    void Fields(FieldVisitor& fields) override;
    void Initialize() override;

    // A window that still plays its hide clip isn't open any more.
    bool IsOpened() const { return IsInOpened(); }
    // At least one of them.
    bool Has(WindowSettings flags) const;

    // False when somebody objects or it is open already.
    bool Open();
    // Windows that show an entity remember it first.
    virtual bool Open(EntityBase*) { return Open(); }
    // Forced, it doesn't ask TryClose.
    void Close(bool forced = false);
    void CloseAll() { Close(false); }
    // Without waiting for the hide clip.
    void CloseNow();
    // The end of a close.
    void AnimatorFinish();
    void CallShowAnimation();
    // Also for what it shows anew in the same place.
    void IgnoreQuickTap();
    // Opens it as it is now, for when another one has taken its place for a while. None: it stays closed.
    virtual std::function<void()> WayBack() { return {}; }
    // For windows that close when another one opens.
    void GUIManager_OnAnyOpen(WindowBase* other);

    // The shortcuts do nothing when no window of the class is registered.
    template <class T>
    static T* Open() {
        T* window = GetElement<T>();
        if (window) static_cast<WindowBase*>(window)->Open();
        return window;
    }
    template <class T>
    static T* Open(EntityBase* entity) {
        T* window = GetElement<T>();
        if (window) static_cast<WindowBase*>(window)->Open(entity);
        return window;
    }
    template <class T>
    static void Close() {
        if (WindowBase* window = GetElement<T>()) window->Close();
    }

protected:
    // For windows that open with a tap on an entity.
    static std::function<void()> WayBackTo(EntityBase* entity);

    bool isClosing = false;
    bool isLoading = false;
    Ref<ClipPlayer> animator;

    virtual bool TryOpen() { return true; }
    virtual bool TryClose() { return true; }
    virtual void OnOpen() {}
    virtual void OnClose() {}
    // After the hide clip.
    virtual void OnAnimatorFinish() {}
    // For the clips to call.
    virtual void OnShow() {}
    virtual void OnHide() {}

private:
    void ShowBackdrop();
    void GiveBackdropBack();
};
