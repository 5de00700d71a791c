#pragma once

#include "engine/scene/Component.h"

class UIDialog;

// A part of the dialog. It is used again for other dialogs, so each Init sets everything.
class UIDialogPart : public Component {
public:
    // The dialog that made it.
    Ref<UIDialog> Owner;
};
