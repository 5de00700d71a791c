#pragma once

#include <vector>

#include "engine/base/ClassInfo.h"
#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "sdk/Scripts/GUI/GUIElementBase.h"
#include "sdk/Scripts/GUI/GUIRegistry.h"
#include "sdk/Scripts/Tools/Events.h"

// The base of one kind of element, over that kind's own class.
template <class T>
class GUIElement : public GUIElementBase {
public:
    inline static Static<Event<T*>> OnOpened;
    inline static Static<Event<T*>> OnClosed;

    static void InitElements(Component* parent) {
        registry.InitElements(parent,
                              [](GUIElementBase* element) { return bool(dynamic_cast<T*>(element)); });
    }
    static T* GetElement(const ClassInfo& type) { return static_cast<T*>(registry.GetElement(type)); }
    template <class Element>
    static Element* GetElement() {
        return static_cast<Element*>(GetElement(ClassInfo::Of<Element>()));
    }
    static std::vector<T*> Existing() { return Typed(registry.existing); }
    // Oldest first.
    static std::vector<T*> Opened() { return Typed(registry.opened); }

    bool AddOpened() { return registry.AddOpened(this); }
    bool AddClosed() { return registry.AddClosed(this); }
    void CallOpened() {
        Extensions::Tell(OnThisOpened);
        Extensions::Tell(OnOpened, static_cast<T*>(this));
    }
    void CallClosed() {
        Extensions::Tell(OnThisClosed);
        Extensions::Tell(OnClosed, static_cast<T*>(this));
    }
    void MarkOpened() {
        AddOpened();
        CallOpened();
    }
    void MarkClosed() {
        AddClosed();
        CallClosed();
    }

protected:
    bool IsInOpened() const { return registry.IsOpened(this); }

private:
    static std::vector<T*> Typed(const GUIRegistry::Elements& elements) {
        std::vector<T*> typed;
        for (const Ref<GUIElementBase>& element : elements) {
            if (element) typed.push_back(static_cast<T*>(element.Get()));
        }
        return typed;
    }

    inline static Static<GUIRegistry> registry;
};
