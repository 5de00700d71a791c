#pragma once

#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

// Fireworks all over the screen.
class FestivalFireworks : public Component {
public:
    // Each is drawn from these.
    std::vector<Ref<SceneObject>> fireworkPrefab;
    int fireworkCount = 10;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override { Instance.TakeLatest(this); }

    // Not while the town has only just come into view.
    static void Play();
    static void InitStatics();

private:
    Routine Show();
    SceneObject* Firework(std::size_t index);

    inline static ::Instance<FestivalFireworks> Instance;
    std::vector<Ref<SceneObject>> fireworks;
};
