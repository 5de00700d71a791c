#pragma once

#include <memory>

// Knows a shared record without keeping it alive. Engine objects are known by Ref.
template <class T>
class WeakReference {
public:
    WeakReference() = default;
    WeakReference(const std::shared_ptr<T>& value) : target(value) {}

    // None when nobody holds it any more.
    std::shared_ptr<T> Get() const { return target.lock(); }
    bool Exists() const { return !target.expired(); }
    explicit operator bool() const { return Exists(); }
    void Set(const std::shared_ptr<T>& value) { target = value; }

    // Both know the same living record, or none.
    bool operator==(const WeakReference& other) const { return Get() == other.Get(); }

private:
    std::weak_ptr<T> target;
};
