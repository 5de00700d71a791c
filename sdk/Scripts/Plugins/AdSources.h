#pragma once

#include <functional>
#include <vector>

#include "engine/scene/SceneObject.h"

// What the managers of advertisements have in common.

// Settings that hold for some players only.
struct AdAudience {
    // Bits of PlayerValue::SpendingType and StayingType.
    int spendingMask = 0;
    int stayingMask = 0;

    void Fields(FieldVisitor& fields);
    bool isApplicable() const;

    // The first that applies to the player; none when none does.
    template <class Settings>
    static const Settings* Find(const std::vector<Settings>& list) {
        for (const Settings& settings : list) {
            if (settings.isApplicable()) return &settings;
        }
        return nullptr;
    }
};

namespace AdSources {

// A component for each row whose class is of this kind.
template <class Wrapper, class Row>
void Make(SceneObject* object, const std::vector<Row>& rows, std::vector<Ref<Wrapper>>& sources,
          const std::function<void(Wrapper&)>& prepare) {
    for (const Row& row : rows) {
        const ClassInfo* type = row.wrapperType;
        if (!type || !type->IsA(ClassInfo::Of<Wrapper>())) continue;
        auto* wrapper = static_cast<Wrapper*>(object->AddComponent(*type));
        sources.push_back(wrapper);
        prepare(*wrapper);
        wrapper->Init(row);
    }
}

// The ready one of the highest rank, of equals the last.
template <class Wrapper>
Wrapper* Best(const std::vector<Ref<Wrapper>>& sources, bool (Wrapper::*isReady)() const) {
    Wrapper* best = nullptr;
    for (const Ref<Wrapper>& source : sources) {
        if ((source.Get()->*isReady)() && (!best || source->ShowSequencer >= best->ShowSequencer))
            best = source;
    }
    return best;
}

enum class LoadState { AllReady, Busy, Enqueued };

// Lets those load that neither have an advertisement nor are getting one.
template <class Wrapper>
LoadState Load(const std::vector<Ref<Wrapper>>& sources, bool (Wrapper::*isReady)() const,
               bool (Wrapper::*isLoading)() const) {
    LoadState state = LoadState::AllReady;
    for (const Ref<Wrapper>& source : sources) {
        if ((source.Get()->*isReady)()) continue;
        if ((source.Get()->*isLoading)()) {
            if (state == LoadState::AllReady) state = LoadState::Busy;
            continue;
        }
        source->EnqueueLoad();
        state = LoadState::Enqueued;
    }
    return state;
}

}  // namespace AdSources
