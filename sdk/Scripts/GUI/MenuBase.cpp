#include "sdk/Scripts/GUI/MenuBase.h"

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/WindowBackground.h"

bool MenuBase::IsOpened() const {
    return GetObject()->IsActive();
}

void MenuBase::Open() {
    MarkOpened();
    GetObject()->SetActive(true);
    WindowBackground::Show(true, this);
}

void MenuBase::Close() {
    GetObject()->SetActive(false);
    WindowBackground::Show(false, this);
    MarkClosed();
}

void MenuBase::OnDeselect() {
    Log::Info("Click!!!");
}
