#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class Renderer;
class SortingGroup;
class SpriteRenderer;

// A drawing order that animations can move.
class AnimatableSortingOrder : public Component {
public:
    float sortingLayer = 0;
    void Fields(FieldVisitor& fields) override;
    void Awake() override;
    void OnEnable() override;

private:
    Routine Write();
    Ref<Renderer> sr;
    Ref<SortingGroup> sg;
};

// Orders sprites by their distance along the view, ten times a second. Nearer ones are drawn over others.
class SpriteSorter : public Component {
public:
    std::vector<Ref<SpriteRenderer>> Renderers;
    void Fields(FieldVisitor& fields) override;
    void OnEnable() override;
    void OnDisable() override;
    // Called when children came or went.
    void Collect();

private:
    Routine Sort();
    RoutineHandle sortingRoutine;
};

// Does the same for the sorting groups of its children, and has a group of its own as long as they have any.
class SortingGroupSorter : public Component {
public:
    void OnEnable() override;
    // Called when children came or went.
    void Scan();

private:
    Routine Sort();
    RoutineHandle sortingRoutine;
    std::vector<Ref<SortingGroup>> childGroups;
};
