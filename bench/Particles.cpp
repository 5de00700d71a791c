// What particles on their way to a counter cost, against as many sprites that stand still.

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "bench/SampleTown.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/view/Painter.h"
#include "engine/view/Screen.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/View.h"
#include "game/Scripts/GUI/HUD.h"
#include "game/Scripts/GUI/ResourceIndicator.h"
#include "game/Scripts/Particles/AttractedParticles.h"
#include "sdk/Examples/Database/ItemDatabase.h"

namespace {

constexpr int count = 1000;
constexpr int frames = 40;
const Vector3 middle(12, 0, 12);

// Of the quickest frame: others may have waited for the machine.
double Milliseconds() {
    double quickest = 1000;
    for (int frame = 0; frame < frames; ++frame) {
        auto start = std::chrono::steady_clock::now();
        Frame::Step(0.001f);
        std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
        quickest = std::min(quickest, passed.count());
    }
    return quickest;
}

}  // namespace

int main() {
    Screen screen("Particles", 1280, 720, false);
    Painter painter(screen);
    SampleTown town;
    View::SetSize({1280, 720});
    View::SetPainter(&painter);
    Frame::Run(2);
    const ItemData* coin = ItemDatabase::instance()->basicCurrency;
    double bare = Milliseconds();

    std::vector<SceneObject*> sprites;
    for (int i = 0; i < count; ++i) {
        SceneObject* object = Scenes::Active()->AddObject("sprite");
        object->SetPosition(middle + Vector3(float(i % 32) * 0.2f, 0, float(i / 32) * 0.2f));
        object->SetLocalScale({0.4f, 0.4f, 1});
        object->AddComponent<SpriteRenderer>()->sprite = coin->icon;
        sprites.push_back(object);
    }
    Frame::Run(0.1);
    double still = Milliseconds() - bare;
    for (SceneObject* object : sprites) DestroyNow(object);

    HUD& hud = *HUD::instance();
    AttractedParticles* particles = hud.SpawnResourceParticle(middle, coin->icon);
    particles->emissionDelayCurve = AnimationCurve::Constant(0);
    particles->amountToParticleCount = AnimationCurve::Constant(count);
    auto counter = hud.GetIndicator(coin->id);
    particles->Set(
        counter->target(), {}, 2000, [counter] { counter->Pulse(); }, {}, {}, 1, 1, false);
    Frame::Run(0.1);
    if (particles->GetComponent<ParticleEffect>()->ParticleCount() != count) return 1;
    double flying = Milliseconds() - bare;
    View::SetPainter(nullptr);
    std::printf("1,000 particles %.2f ms, 1,000 still sprites %.2f ms: %.2f times (at most 1.2)\n", flying,
                still, flying / still);
}
