#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <tuple>
#include <utility>

#include "engine/base/ClassInfo.h"
#include "engine/base/Event.h"

// The events that content may wait for, by the names of their class and their own. Each folder adds its own
// where it registers its classes:
//
//     NamedEvents::Add<Player>("OnSaved", Player::OnSaved);
//     NamedEvents::Add<Button>("onClick", &Button::onClick);
class NamedEvents {
public:
    using Action = std::function<void()>;
    // The object isn't asked for by an event of the whole class.
    using Binder = std::function<Subscription(Object*, Action)>;

    template <class Class, class... Args>
    static void Add(std::string_view name, Event<Args...>& event) {
        Binders()[{&ClassInfo::Of<Class>(), std::string(name), true}] = [&event](Object*, Action action) {
            return event.Subscribe([action = std::move(action)](Args...) { action(); });
        };
    }
    template <class Class, class Owner, class... Args>
    static void Add(std::string_view name, Event<Args...> Owner::*event) {
        Binders()[{&ClassInfo::Of<Class>(), std::string(name), false}] = [event](Object* object,
                                                                                 Action action) {
            return (dynamic_cast<Class*>(object)->*event).Subscribe([action = std::move(action)](Args...) {
                action();
            });
        };
    }
    // Also those of its bases. None when there is no such event.
    static const Binder* Find(const ClassInfo& type, const std::string& name, bool isOfClass);

private:
    using Key = std::tuple<const ClassInfo*, std::string, bool>;
    static std::map<Key, Binder>& Binders();
};
