#pragma once

#include "engine/base/Event.h"
#include "engine/interface/PointerEvents.h"
#include "engine/interface/Pressable.h"

class Button : public Pressable, public IPointerClick {
public:
    Event<> onClick;

    void Fields(FieldVisitor& fields) override;
    void OnPointerClick(PointerEvent& event) override;
    // As if it had been tapped.
    void Press();
};
