#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/GUILink.h"
#include "sdk/Scripts/GUI/ScreenBase.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Canvas;
class ComponentMapObjectData;
class FarmBarnAnimator;
class Image;
class Label;
class MapObject;
class Player;
class QuestReward;
class TableItem;

// What an action in the opening queue doesn't wait for.
struct QueueIgnore {
    bool drag = false;
    bool popup = false;
    bool restrictions = false;
};

// The root of the game's interface: it knows all windows, opens them at once or when nothing else is in the
// way, and closes them together.
class GUIManager : public Component {
public:
    using Action = std::function<void()>;
    enum class SpriteMode { Normal, Additive };

    inline static Static<Event<>> CloseAllWindowsEvent;
    static Event<WindowBase*>& OnWindowOpened() { return WindowBase::OnOpened; }
    static Event<WindowBase*>& OnWindowClosed() { return WindowBase::OnClosed; }

    // Looked through in this order; the first that matches decides.
    std::vector<BehaviourLink> BehaviourLinks;
    std::vector<EntityLink> EntityLinks;
    std::vector<CategoryLink> CategoryLinks;
    // The whole interface's.
    Ref<::Canvas> Canvas;

    static Ref<GUIManager> Instance();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void Update() override;
    void OnDisabled() override;

    // ---- Lookups; a missing window is logged ----
    static WindowBase* GetWindow(const ClassInfo& type) { return WindowBase::GetElement(type); }
    template <class T>
    static T* GetWindow() {
        return WindowBase::GetElement<T>();
    }
    static std::vector<WindowBase*> GetWindows(const ClassInfo& type);
    template <class T>
    static T* GetScreen() {
        return ScreenBase::GetElement<T>();
    }
    template <class T>
    static bool IsWindowOpened() {
        return GetOpened({&ClassInfo::Of<T>()}) != nullptr;
    }
    static bool IsWindowOpened(bool any, const std::vector<const ClassInfo*>& types);
    // The newest open window of the first class that has one.
    static WindowBase* GetOpened(const std::vector<const ClassInfo*>& types);
    // None when it isn't open.
    template <class T>
    static T* GetOpened() {
        T* window = GetWindow<T>();
        return window && window->IsOpened() ? window : nullptr;
    }
    // Whether something on the screen is in the way of other windows.
    static bool AnyWindowsOpened(bool ignorePopups, bool ignoreDrag);
    static bool IsRoadEditing();

    // ---- Opening and closing ----
    template <class T>
    static T* OpenWindow() {
        return WindowBase::Open<T>();
    }
    template <class T>
    static T* OpenWindow(EntityBase* entity) {
        return WindowBase::Open<T>(entity);
    }
    // When nothing is in the way any more.
    template <class T>
    static T* OpenWindowQueued(QueueIgnore ignore = {}) {
        T* window = GetWindow<T>();
        QueueOpening(window, ignore);
        return window;
    }
    template <class T>
    static T* OpenWindowQueued(EntityBase* entity, QueueIgnore ignore = {}) {
        T* window = GetWindow<T>();
        QueueOpening(window, entity, ignore);
        return window;
    }
    static void CallInQueue(Action action, QueueIgnore ignore = {});
    void CheckQueue();
    // Forced, it also closes windows that are closed by hand only. A window may still refuse.
    static void CloseAllWindows(bool forced);
    // Opens what takes the place of a window that the player works in. That one comes back when nothing is in
    // its way any more, unless all were closed by force or a lesson leads the player by then.
    static void KeepWork(const Action& open);
    // At once, for what was paid to go on in it.
    static void ResumeWork();
    template <class T>
    static void OpenScreen() {
        OpenScreen(GetScreen<T>());
    }
    static void OpenScreen(ScreenBase* screen);
    // The window that is linked to the entity; false when none opens.
    static bool OpenEntityInterface(EntityBase* entity);
    // A tap on the entity opens a window of the class from now on.
    static void AssignWindow(ComponentMapObjectData* data, const ClassInfo& windowType);

    static void ToggleSpriteMode(const std::vector<Ref<Image>>& sprites, SpriteMode mode);
    // A label and an icon for each reward. A hidden one leaves its place empty.
    static void SetupRewardList(const std::vector<Ref<Label>>& labels, const std::vector<Ref<Image>>& icons,
                                const std::vector<std::shared_ptr<QuestReward>>& rewards);

private:
    struct QueueElem {
        Action Act;
        QueueIgnore ignore;
    };

    static void QueueOpening(WindowBase* window, QueueIgnore ignore);
    static void QueueOpening(WindowBase* window, EntityBase* entity, QueueIgnore ignore);
    Routine Init();
    Routine CheckRoutine();
    void OnLoad(Player* player, bool firstLoad);
    void OnBack();
    void OnEntityCreate(EntityBase* entity);
    // An icon over a building means the building.
    static void ForwardTap(const SceneObject* part, EntityBase* entity);
    void ItemClick(TableItem* icon);
    void AnimatorClick(FarmBarnAnimator* member);
    void CheckAfterClose(WindowBase*) { CheckQueue(); }
    void CheckAfterDeselect(MapObject*) { CheckQueue(); }
    // Looks at the queue whenever something may have gone out of its way.
    void ListenForQueue(bool isListening);
    const GUILink* FindLink(const EntityBase* entity) const;

    std::vector<QueueElem> windowOpen;
    Action wayBack;
    RoutineHandle checkerRoutine;
};
