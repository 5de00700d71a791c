#pragma once

#include "engine/base/Event.h"
#include "engine/interface/PointerEvents.h"
#include "engine/interface/Pressable.h"

class Button : public Pressable, public IPointerClick {
public:
    Event<> onClick;
    bool isCostly = false;

    void Fields(FieldVisitor& fields) override;
    void OnPointerClick(PointerEvent& event) override;
    bool IsCostly() const override { return isCostly; }
    // As if it had been tapped.
    void Press();
};
