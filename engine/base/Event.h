#pragma once

#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/base/Ref.h"

// What tells one subscriber from another when it unsubscribes: the function and, for a method, its object.
struct SubscriberKey {
    ObjectHandle owner;
    std::uintptr_t function[2] = {0, 0};

    bool operator==(const SubscriberKey& other) const {
        return owner == other.owner && function[0] == other.function[0] && function[1] == other.function[1];
    }

    template <class Function>
    static SubscriberKey Of(ObjectHandle owner, Function function) {
        static_assert(sizeof(Function) <= sizeof(SubscriberKey::function));
        SubscriberKey key{owner};
        std::memcpy(key.function, &function, sizeof(Function));
        return key;
    }
};

// Keeps a subscriber that no engine object owns. Dropping it silences the subscriber at once, even during a
// raise.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<bool> listening) : listening(std::move(listening)) {}
    Subscription(Subscription&&) = default;
    Subscription& operator=(Subscription&& other) {
        Drop();
        listening = std::move(other.listening);
        return *this;
    }
    ~Subscription() { Drop(); }

    void Drop() {
        if (listening) *listening = false;
        listening.reset();
    }

private:
    std::shared_ptr<bool> listening;
};

// An ordered list of subscribers. Raising walks the list as it stood at the start, skips subscribers whose
// object has died, and catches nothing: a failure ends the raise and reaches the raiser. Use Event for plain
// notices and ConsentEvent for hooks that are asked and answer yes or no.
template <class Result, class... Args>
class BasicEvent {
public:
    using Function = std::function<Result(Args...)>;

    // The subscription ends with the object.
    template <class T, class Base>
    requires std::is_base_of_v<Base, T>
    void Add(T* object, Result (Base::*method)(Args...)) {
        Append({Function([object, method](Args... args) -> Result {
                    return (object->*method)(static_cast<Args>(args)...);
                }),
                SubscriberKey::Of(object->Handle(), method), nullptr});
    }
    template <class T, class Callable>
    requires std::is_base_of_v<Object, T> && std::is_invocable_r_v<Result, Callable, Args...>
    void Add(T* object, Callable function) {
        Append({Function(std::move(function)), SubscriberKey{object->Handle()}, nullptr});
    }
    // For static classes, which live as long as the program.
    void Add(Result (*function)(Args...)) {
        Append({Function(function), SubscriberKey::Of(ObjectHandle{}, function), nullptr});
    }
    [[nodiscard]] Subscription Subscribe(Function function) {
        auto listening = std::make_shared<bool>(true);
        Append({std::move(function), {}, listening});
        return Subscription(listening);
    }

    // Takes away the last equal subscription; a raise under way still calls it.
    template <class T, class Base>
    requires std::is_base_of_v<Base, T>
    void Remove(T* object, Result (Base::*method)(Args...)) {
        RemoveLast(SubscriberKey::Of(object->Handle(), method));
    }
    void Remove(Result (*function)(Args...)) { RemoveLast(SubscriberKey::Of(ObjectHandle{}, function)); }
    // Takes away all that this object subscribed.
    void RemoveAll(const Object* object) {
        if (!subscribers) return;
        ObjectHandle owner = object->Handle();
        std::erase_if(Own(), [owner](const Subscriber& subscriber) { return subscriber.key.owner == owner; });
    }
    void Clear() { subscribers.reset(); }

    bool IsEmpty() const {
        if (subscribers) {
            for (const Subscriber& subscriber : *subscribers) {
                if (subscriber.IsListening()) return false;
            }
        }
        return true;
    }

    void operator()(Args... args) const requires std::is_void_v<Result> {
        Visit([&](const Function& function) { function(static_cast<Args>(args)...); });
    }

    // Hands each living subscriber to the visitor, for ways of raising that treat answers or failures
    // differently.
    template <class Visitor>
    void Visit(Visitor&& visitor) const {
        std::shared_ptr<const List> walked = subscribers;
        if (!walked) return;
        for (std::size_t i = 0; i < walked->size(); ++i) {
            const Subscriber& subscriber = (*walked)[i];
            if (subscriber.IsListening()) visitor(subscriber.function);
        }
    }

private:
    struct Subscriber {
        Function function;
        SubscriberKey key;
        std::shared_ptr<bool> listening;

        bool IsListening() const {
            if (listening) return *listening;
            return key.owner.slot == 0 || key.owner.IsAlive();
        }
    };
    using List = std::vector<Subscriber>;

    // A list that a raise is walking is left to it; we go on with a copy.
    List& Own() {
        if (!subscribers) {
            subscribers = std::make_shared<List>();
        } else if (subscribers.use_count() > 1) {
            subscribers = std::make_shared<List>(*subscribers);
        }
        return *subscribers;
    }

    void Append(Subscriber subscriber) {
        List& list = Own();
        if (list.size() == list.capacity()) {
            std::erase_if(list, [](const Subscriber& entry) { return !entry.IsListening(); });
        }
        list.push_back(std::move(subscriber));
    }

    void RemoveLast(const SubscriberKey& key) {
        if (!subscribers) return;
        for (std::size_t i = subscribers->size(); i-- > 0;) {
            if ((*subscribers)[i].key == key && !(*subscribers)[i].listening) {
                List& list = Own();
                list.erase(list.begin() + std::ptrdiff_t(i));
                return;
            }
        }
    }

    std::shared_ptr<List> subscribers;
};

template <class... Args>
using Event = BasicEvent<void, Args...>;

template <class... Args>
using ConsentEvent = BasicEvent<bool, Args...>;
