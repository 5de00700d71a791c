#pragma once

#include <memory>

#include "sdk/Scripts/Tools/Delay.h"
#include "sdk/Scripts/Tools/DisposeableEngineObject.h"
#include "sdk/Scripts/Tools/WeakReference.h"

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
