#pragma once

#include <type_traits>

#include "engine/base/Ref.h"

// What is static begins anew with each run of the game, of which tests start many in one program.
class Statics {
public:
    // Puts every Static and Instance back to what it was declared as.
    static void Reset();

protected:
    Statics();
    Statics(const Statics&) = delete;
    Statics& operator=(const Statics&) = delete;
    virtual ~Statics() = default;
    virtual void ResetThis() = 0;

private:
    Statics* next;
};

// A static event, list or reference: `inline static Static<Event<Area*>> OnGlobalUnlocked;`
template <class T>
class Static : public T, private Statics {
public:
    using T::operator=;

private:
    void ResetThis() override { static_cast<T&>(*this) = T(); }
};

// A static number, flag or pointer, with its first value: `inline static Static<int> chosen = -1;`
template <class T>
requires std::is_scalar_v<T>
class Static<T> : private Statics {
public:
    Static(T first = T()) : first(first), value(first) {}
    Static& operator=(T newValue) {
        value = newValue;
        return *this;
    }
    operator T() const { return value; }
    T operator->() const { return value; }

private:
    void ResetThis() override { value = first; }

    const T first;
    T value;
};

// The one living object of a manager's class: `inline static Instance<HUD> current;`
template <class T>
class Instance : private Statics {
public:
    // For its OnWake. The latest to wake counts; an earlier one is left alone.
    void TakeLatest(T* object) { only = object; }

    // For its OnWake. The first to wake counts, as long as it lives; a later one is left alone, and the
    // answer is false.
    bool TakeIfNone(T* object) {
        if (!only) only = object;
        return only == object;
    }

    T* Get() const { return only; }
    operator Ref<T>() const { return only; }
    operator T*() const { return only; }
    T* operator->() const { return only.operator->(); }

private:
    void ResetThis() override { only = nullptr; }

    Ref<T> only;
};
