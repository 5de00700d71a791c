#pragma once

#include "sdk/Scripts/GUI/GUIElement.h"

// A whole screen of the interface; only one is open at a time.
class ScreenBase : public GUIElement<ScreenBase> {
public:
    bool IsOpened() const;
    virtual void Open();
    virtual void Close();
};
