#pragma once

#include <string>
#include <vector>

#include "engine/base/Enumeration.h"
#include "engine/motion/AnimatedProperty.h"

class FieldVisitor;
class Sprite;

struct MotionKey {
    float time = 0;
    // One number for each part of the property. A single one serves all its parts.
    std::vector<float> value;
    // For the property "sprite".
    const Sprite* sprite = nullptr;

    void Fields(FieldVisitor& fields);
};

// How a value goes from one key to the next: gently, evenly, or not before the next key's time.
enum class TrackShape { Smooth, Straight, Step };
template <>
inline constexpr auto enumMembers<TrackShape> =
    Members<TrackShape>({{"Smooth", 0}, {"Straight", 1}, {"Step", 2}});

// How one property of one object changes over time.
struct MotionTrack {
    // Path below the animated object; empty for itself.
    std::string object;
    // See AnimatedProperty.
    std::string property;
    TrackShape shape = TrackShape::Smooth;
    // In the order of their times.
    std::vector<MotionKey> keys;

    void Fields(FieldVisitor& fields);
    PropertyValue At(float time, bool isStepped) const;
};

// A call by name to the components of the animated object.
struct MotionEvent {
    float time = 0;
    std::string method;
    // What the method gets, if it takes anything.
    std::string text;
    float number = 0;

    void Fields(FieldVisitor& fields);
    void Send(SceneObject* object) const;
};

// How far a timeline has been played.
struct Playhead {
    // Within this pass, and how many passes are over.
    float time = 0;
    int passes = 0;
    std::size_t nextEvent = 0;
};

// What a clip and a state of an animator have in common.
struct MotionTimeline {
    // In seconds; 0 ends it with its last key or event.
    float length = 0;
    bool loops = false;
    // In the order of their times.
    std::vector<MotionEvent> events;
    std::vector<MotionTrack> tracks;

    void Fields(FieldVisitor& fields);

    float Length() const;
    // A place given as a share of the length. What stands exactly there counts as past, except at the start.
    Playhead At(float progress) const;
    // Goes on for `seconds`, which it counts down, and stops at the next event. None when the time is used
    // up.
    const MotionEvent* Advance(Playhead& head, float& seconds) const;
    bool IsOver(const Playhead& head) const { return !loops && head.time >= Length(); }
    // From 0 to 1; it grows by one more with each further pass of a loop.
    float Progress(const Playhead& head) const;
};
