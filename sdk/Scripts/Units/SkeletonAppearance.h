#pragma once

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/motion/Skeleton.h"

// A figure that is shown by a skeleton, which moves by itself and knows its states by name, instead of an
// animator.
template <class Base>
class SkeletonAppearance : public Base {
public:
    Ref<::Skeleton> Skeleton;

    void Fields(FieldVisitor& fields) override {
        Base::Fields(fields);
        fields("Skeleton", Skeleton);
    }
    void OnWake() override {
        Base::OnWake();
        this->Animator = nullptr;
    }
    void TriggerState(std::int32_t) override {
        Log::Warning("States of a skeleton can't be played by hash: " + this->DisplayName());
    }
    void TriggerState(const std::string& name) override {
        if (Skeleton) Skeleton->SetAnimation(name);
    }
};
