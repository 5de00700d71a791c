#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Renderer;
class SortingGroup;

// A drawing order that animations can move.
class AnimatableSortingOrder : public Component {
public:
    float sortingLayer = 0;
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;

private:
    Routine Write();
    Ref<Renderer> sr;
    Ref<SortingGroup> sg;
};
