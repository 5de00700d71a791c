#pragma once

#include <utility>

#include "sdk/Scripts/Tools/Delay.h"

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
