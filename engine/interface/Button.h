#pragma once

#include "engine/base/Event.h"
#include "engine/interface/PointerEvents.h"
#include "engine/interface/Pressable.h"

class Button : public Pressable, public IPointerClick {
public:
    Event<> onClick;
    // It takes something from the player, who so must have seen it first.
    bool isCostly = false;

    void Fields(FieldVisitor& fields) override;
    void OnPointerClick(PointerEvent& event) override;
    // As if it had been tapped.
    void Press();
};
