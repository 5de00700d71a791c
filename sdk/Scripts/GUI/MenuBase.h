#pragma once

#include "engine/interface/PointerEvents.h"
#include "sdk/Scripts/GUI/GUIElement.h"

// A menu: open while its object is active, with an invisible backdrop behind it.
class MenuBase : public GUIElement<MenuBase>, public IDeselect {
public:
    bool IsOpened() const;
    virtual void Open();
    virtual void Close();
    void OnDeselect() override;
};
