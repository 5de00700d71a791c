#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

// A piece of the interface that opens and closes as a whole.
class GUIElementBase : public Component {
public:
    Event<> OnThisOpened;
    Event<> OnThisClosed;

    // Once, when the element is registered.
    virtual void Initialize() {}
};
