#include "engine/motion/ParticleEffect.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"

void ParticleBurst::Fields(FieldVisitor& fields) {
    fields("time", time)("count", count);
}

void ParticleEffect::Fields(FieldVisitor& fields) {
    MotionComponent::Fields(fields);
    fields("playsByItself", playsByItself)("duration", duration)("loops", loops)("delay", delay);
    fields("particlesPerSecond", particlesPerSecond)("bursts", bursts)("maximum", maximum);
    fields("lifetime", lifetime)("speed", speed)("size", size)("rotation", rotation)("spin", spin);
    fields("color", color)("sizeOverLife", sizeOverLife)("colorOverLife", colorOverLife);
    fields("direction", direction)("spread", spread)("area", area);
    fields("inWorld", inWorld)("gravity", gravity)("drag", drag);
}

void ParticleEffect::OnEnabled() {
    if (playsByItself) Play(false);
    BeginSteps();
}

void ParticleEffect::OnDisabled() {
    MotionComponent::OnDisabled();
    if (GetObject()->IsActiveInScene()) return;
    isPlaying = false;
    particles.clear();
}

std::vector<ParticleEffect*> ParticleEffect::Family(bool withChildren) const {
    if (withChildren) return GetObject()->GetComponentsInChildren<ParticleEffect>(true);
    return {const_cast<ParticleEffect*>(this)};
}

void ParticleEffect::Play(bool withChildren) {
    for (ParticleEffect* effect : Family(withChildren)) {
        if (effect->isPlaying) continue;
        effect->isPlaying = true;
        effect->time = -effect->delay;
        effect->owed = 0;
        effect->BeginSteps();
    }
}

void ParticleEffect::Stop(bool withChildren) {
    for (ParticleEffect* effect : Family(withChildren)) effect->isPlaying = false;
}

void ParticleEffect::Clear(bool withChildren) {
    for (ParticleEffect* effect : Family(withChildren)) effect->particles.clear();
}

bool ParticleEffect::IsAlive(bool withChildren) const {
    std::vector<ParticleEffect*> family = Family(withChildren);
    return std::any_of(family.begin(), family.end(), [](const ParticleEffect* effect) {
        return !effect->particles.empty() || effect->WillEmit();
    });
}

bool ParticleEffect::WillEmit() const {
    if (!isPlaying) return false;
    return particlesPerSecond > 0 ||
           std::any_of(bursts.begin(), bursts.end(), [this](const ParticleBurst& burst) {
               return burst.time < duration && (loops || burst.time >= time);
           });
}

void ParticleEffect::Emit(int count) {
    for (int i = 0; i < count; ++i) Add(0);
    BeginSteps();
}

float ParticleEffect::SizeOf(const Particle& particle) const {
    if (sizeOverLife.Keys().empty()) return particle.startSize;
    return particle.startSize * sizeOverLife.Evaluate(particle.Age());
}

Color ParticleEffect::ColorOf(const Particle& particle) const {
    if (colorOverLife.empty()) return particle.startColor;
    float place = Maths::ClampToOne(particle.Age()) * float(colorOverLife.size() - 1);
    std::size_t first = std::size_t(place);
    std::size_t second = std::min(first + 1, colorOverLife.size() - 1);
    return particle.startColor *
           Color::Lerp(colorOverLife[first], colorOverLife[second], place - float(first));
}

float ParticleEffect::Chance() {
    if (chance == 0) SetSeed(Handle().slot);
    chance ^= chance << 13;
    chance ^= chance >> 17;
    chance ^= chance << 5;
    return float(chance >> 8) / 16777216.0f;
}

Vector3 ParticleEffect::Pull() const {
    Vector3 pull(0, -9.81f * gravity, 0);
    return inWorld ? pull : GetObject()->Rotation().Inverse() * pull;
}

void ParticleEffect::Move(Particle& particle, float seconds, const Vector3& pull) const {
    particle.position += particle.velocity * seconds + pull * (seconds * seconds / 2);
    particle.velocity += pull * seconds;
    if (drag > 0) particle.velocity *= std::exp(-drag * seconds);
    particle.rotation += particle.spin * seconds;
    particle.remaining -= seconds;
}

void ParticleEffect::Add(float age) {
    if (int(particles.size()) >= maximum) return;
    Particle particle;
    particle.lifetime = particle.remaining = Draw(lifetime);
    particle.startSize = Draw(size);
    particle.rotation = Draw(rotation);
    particle.spin = Draw(spin);
    particle.startColor = color;
    auto half = [this](float side) { return side * (Chance() - 0.5f); };
    particle.position = {half(area.x), half(area.y), half(area.z)};

    // The root spreads them evenly over the cone.
    float off = spread * Maths::RadiansPerDegree * std::sqrt(Chance());
    float around = 2 * Maths::PI * Chance();
    Vector3 way(std::sin(off) * std::cos(around), std::sin(off) * std::sin(around), std::cos(off));
    particle.velocity = Quaternion::TurnBetween(Vector3::Forward(), direction) * way * Draw(speed);
    if (inWorld) {
        particle.position = GetObject()->ToWorld(particle.position);
        particle.velocity = GetObject()->Rotation() * particle.velocity;
    }
    if (age > 0) Move(particle, age, Pull());
    if (particle.remaining > 0) particles.push_back(particle);
}

void ParticleEffect::StepMotion(float seconds) {
    Vector3 pull = Pull();
    for (Particle& particle : particles) Move(particle, seconds, pull);
    std::erase_if(particles, [](const Particle& particle) { return particle.remaining <= 0; });
    EmitOver(seconds);
    if (IsAlive(false)) return;
    // The next Play begins anew.
    isPlaying = false;
    EndSteps();
}

void ParticleEffect::EmitOver(float seconds) {
    while (isPlaying && seconds > 0) {
        bool isWaiting = time < 0;
        // An effect of no length would never get anywhere.
        float end = isWaiting ? 0 : std::max(duration, 0.01f);
        float part = std::min(seconds, end - time);
        seconds -= part;
        float from = time;
        time = part < end - from ? from + part : end;
        if (isWaiting) continue;

        for (const ParticleBurst& burst : bursts) {
            if (burst.time < from || burst.time >= time) continue;
            for (int i = 0; i < burst.count; ++i) Add(seconds + time - burst.time);
        }
        // Sums of small steps fall a little short of whole numbers.
        constexpr float whole = 0.9999f;
        owed += particlesPerSecond * part;
        for (; owed >= whole; owed -= 1) {
            Add(seconds + std::max(owed - 1, 0.0f) / particlesPerSecond);
        }
        if (time < end) continue;
        time = 0;
        isPlaying = loops;
    }
}
