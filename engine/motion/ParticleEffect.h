#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"
#include "engine/base/Vector3.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/MotionComponent.h"

struct Particle {
    // In the effect's own space, or in the world for an effect with `inWorld`.
    Vector3 position;
    // Units per second.
    Vector3 velocity;
    // Seconds from its birth to its end, and how many of them are left.
    float lifetime = 0;
    float remaining = 0;
    float startSize = 1;
    // Degrees, and degrees per second, in the plane of the picture.
    float rotation = 0;
    float spin = 0;
    Color startColor = Color::White();

    // 0 at its birth, 1 at its end.
    float Age() const { return lifetime > 0 ? 1 - remaining / lifetime : 1; }
};

// So many particles at once.
struct ParticleBurst {
    float time = 0;
    int count = 10;

    void Fields(FieldVisitor& fields);
};

// Sends out particles and moves them; whoever draws or steers them reads and writes the list. Pairs of
// numbers are ranges from which each particle gets its own value.
class ParticleEffect : public MotionComponent {
public:
    ParticleEffect() : MotionComponent(Phase::Particles) {}

    // ---- When ----
    // Whenever it is enabled.
    bool playsByItself = true;
    // Seconds of sending; an effect that loops then begins again.
    float duration = 5;
    bool loops = true;
    float delay = 0;
    float particlesPerSecond = 10;
    std::vector<ParticleBurst> bursts;
    // More than this never live together.
    int maximum = 1000;

    // ---- What ----
    Vector2 lifetime{5, 5};
    Vector2 speed{1, 1};
    Vector2 size{1, 1};
    Vector2 rotation;
    Vector2 spin;
    Color color = Color::White();
    // Over a particle's age from 0 to 1: a factor for its size, and colours at even distances that tint it.
    AnimationCurve sizeOverLife;
    std::vector<Color> colorOverLife;

    // ---- Where ----
    // Particles leave in this direction, up to so many degrees off it: 180 is everywhere.
    Vector3 direction = Vector3::Up();
    float spread = 25;
    // They begin anywhere in a box of this size around the object.
    Vector3 area;
    // Particles in the world stay behind when the object moves.
    bool inWorld = false;
    // As a share of the earth's.
    float gravity = 0;
    // The share of its speed that a particle loses in a second, roughly.
    float drag = 0;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    // An effect whose object is deactivated loses its particles.
    void OnDisabled() override;

    // These four also mean the effects below this one, unless told otherwise.
    // One that is playing already goes on.
    void Play(bool withChildren = true);
    // Sends no more; what lives lives on.
    void Stop(bool withChildren = true);
    void Clear(bool withChildren = true);
    // Has particles, or will send some by itself.
    bool IsAlive(bool withChildren = true) const;

    bool IsPlaying() const { return isPlaying; }
    // At once, whether it plays or not.
    void Emit(int count = 1);

    int ParticleCount() const { return int(particles.size()); }
    // Oldest first. Those with no time left go with the next step.
    std::vector<Particle>& Particles() { return particles; }
    float SizeOf(const Particle& particle) const;
    Color ColorOf(const Particle& particle) const;

    // The particles' own chance, apart from that of the game's rules.
    void SetSeed(std::uint32_t seed) { chance = seed * 2654435761u + 1; }

private:
    void StepMotion(float seconds) override;
    std::vector<ParticleEffect*> Family(bool withChildren) const;
    bool WillEmit() const;
    void EmitOver(float seconds);
    // One that was born `age` seconds ago.
    void Add(float age);
    void Move(Particle& particle, float seconds, const Vector3& pull) const;
    Vector3 Pull() const;
    // 0 to 1, without 1.
    float Chance();
    float Draw(const Vector2& range) { return Maths::Lerp(range.x, range.y, Chance()); }

    std::vector<Particle> particles;
    bool isPlaying = false;
    // Since the sending began; below 0 it still waits.
    float time = 0;
    // The part of the next particle that has come together.
    float owed = 0;
    std::uint32_t chance = 0;
};
