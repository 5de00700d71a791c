#include "sdk/Scripts/GUI/ScreenBase.h"

#include "engine/scene/SceneObject.h"

bool ScreenBase::IsOpened() const {
    return GetObject()->IsActive();
}

void ScreenBase::Open() {
    MarkOpened();
    GetObject()->SetActive(true);
}

void ScreenBase::Close() {
    MarkClosed();
    GetObject()->SetActive(false);
}
