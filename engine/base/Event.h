#pragma once

#include <cstring>
#include <functional>
#include <memory>
#include <set>
#include <type_traits>
#include <utility>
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

// Where the subscriptions of each owner stand in a long list, so that nobody who leaves has to be searched
// for.
class SubscriberPlaces {
public:
    SubscriberPlaces();
    ~SubscriberPlaces();
    void Add(ObjectHandle owner, std::size_t place);
    void Remove(ObjectHandle owner, std::size_t place);
    // The last one before this place, or -1.
    std::ptrdiff_t Before(ObjectHandle owner, std::size_t place) const;

private:
    std::set<std::pair<std::uint32_t, std::size_t>> places;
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
        while (RemoveLast({object->Handle()}, true)) {
        }
    }
    void Clear() { subscribers.reset(); }

    bool IsEmpty() const {
        if (subscribers) {
            for (const Subscriber& subscriber : subscribers->entries) {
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
        for (const Subscriber& subscriber : walked->entries) {
            if (subscriber.IsListening()) visitor(subscriber.function);
        }
    }

private:
    struct Subscriber {
        Function function;
        SubscriberKey key;
        std::shared_ptr<bool> listening;

        bool IsListening() const {
            if (!function) return false;
            if (listening) return *listening;
            return key.owner.slot == 0 || key.owner.IsAlive();
        }
    };
    struct List {
        std::vector<Subscriber> entries;
        // Who leaves a long list makes a hole. There are never more holes than subscribers.
        std::size_t holes = 0;
        std::unique_ptr<SubscriberPlaces> places;

        void Prune() {
            std::erase_if(entries, [](const Subscriber& entry) { return !entry.IsListening(); });
            holes = 0;
            places.reset();
        }
    };
    // A list with more than these is a long one, where who leaves is found by the owner.
    static constexpr std::size_t searchedInTurn = 32;

    // A list that a raise is walking is left to it; we go on with a copy.
    List& Own() {
        if (!subscribers) {
            subscribers = std::make_shared<List>();
        } else if (subscribers.use_count() > 1) {
            subscribers = std::make_shared<List>(List{subscribers->entries, subscribers->holes, nullptr});
        }
        return *subscribers;
    }

    void Append(Subscriber subscriber) {
        List& list = Own();
        std::vector<Subscriber>& entries = list.entries;
        if (entries.size() == entries.capacity()) {
            list.Prune();
            // Without room to spare the next one would look through all of them again.
            if (entries.size() > entries.capacity() / 2) entries.reserve(entries.capacity() * 2);
        }
        if (list.places) list.places->Add(subscriber.key.owner, entries.size());
        entries.push_back(std::move(subscriber));
    }

    // The last subscription with this key, or with its owner; -1 when there is none.
    std::ptrdiff_t FindLast(const SubscriberKey& key, bool anyFunction) {
        if (!subscribers) return -1;
        const std::vector<Subscriber>& entries = subscribers->entries;
        std::unique_ptr<SubscriberPlaces>& places = subscribers->places;
        if (!places && entries.size() > searchedInTurn) {
            places = std::make_unique<SubscriberPlaces>();
            for (std::size_t i = 0; i < entries.size(); ++i) places->Add(entries[i].key.owner, i);
        }
        auto before = [&](std::ptrdiff_t i) {
            return places ? places->Before(key.owner, std::size_t(i)) : i - 1;
        };
        for (std::ptrdiff_t i = before(std::ptrdiff_t(entries.size())); i >= 0; i = before(i)) {
            const SubscriberKey& found = entries[std::size_t(i)].key;
            if (anyFunction ? found.owner == key.owner : found == key) return i;
        }
        return -1;
    }

    bool RemoveLast(const SubscriberKey& key, bool anyFunction = false) {
        std::ptrdiff_t place = FindLast(key, anyFunction);
        if (place < 0) return false;
        List& list = Own();
        // It ends last, as its end may run anything.
        Subscriber leaving = std::exchange(list.entries[std::size_t(place)], {});
        if (list.entries.size() <= searchedInTurn) {
            list.entries.erase(list.entries.begin() + place);
            return true;
        }
        if (list.places) list.places->Remove(key.owner, std::size_t(place));
        if (++list.holes > list.entries.size() / 2) list.Prune();
        return true;
    }

    std::shared_ptr<List> subscribers;
};

template <class... Args>
using Event = BasicEvent<void, Args...>;

template <class... Args>
using ConsentEvent = BasicEvent<bool, Args...>;
