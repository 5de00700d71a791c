#pragma once

#include <memory>
#include <utility>

#include "sdk/Scripts/Tools/Delay.h"
#include "sdk/Scripts/Tools/WeakReference.h"

// Owns an engine object, a texture for example, which goes in the next frame after this does. The last holder
// may let go on any thread.
template <class T>
class DisposeableEngineObject {
public:
    ::Ref<T> Ref;

    DisposeableEngineObject() = default;
    explicit DisposeableEngineObject(T* value) : Ref(value) {}
    DisposeableEngineObject(const DisposeableEngineObject&) = delete;
    DisposeableEngineObject& operator=(const DisposeableEngineObject&) = delete;
    ~DisposeableEngineObject() { Dispose(); }

    void Dispose() {
        // Only the main thread may ask whether it still lives.
        Delay::Call([owned = std::exchange(Ref, nullptr)] { DestroyNow(owned); });
    }
};

// For caches: finds an engine object for as long as somebody holds its handle.
template <class T>
class WeakEngineObject : public WeakReference<DisposeableEngineObject<T>> {
public:
    using Handle = DisposeableEngineObject<T>;
    using WeakReference<Handle>::WeakReference;
    using WeakReference<Handle>::Set;

    WeakEngineObject(T* value) { Set(value); }

    // A living handle gets another object and leaves the old one alone.
    void Set(T* value) {
        if (std::shared_ptr<Handle> handle = this->Get()) {
            handle->Ref = value;
            return;
        }
        auto handle = std::make_shared<Handle>(value);
        Set(handle);
        // Until the next frame somebody may take hold of it.
        Delay::Call([handle] {});
    }
    void Dispose() {
        if (std::shared_ptr<Handle> handle = this->Get()) handle->Dispose();
    }
};
