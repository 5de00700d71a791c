#pragma once

#include <string>

#include "sdk/Scripts/ClickerManager/ClickerObject.h"

class Animator;
class Skeleton;
class Unit;

// An animal that walks about where it appeared, until it is tapped.
class ClickerObjectAnimal : public ClickerObject {
public:
    // What it does when it is tapped.
    std::string AnimationName = "Click";

    // What walks; found below the object when it isn't authored.
    Ref<Unit> animal;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnInit() override;
    void OnCollected() override;

private:
    Ref<Animator> animator;
    Ref<Skeleton> skeleton;
};
