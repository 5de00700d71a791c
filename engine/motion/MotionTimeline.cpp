#include "engine/motion/MotionTimeline.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"

void MotionKey::Fields(FieldVisitor& fields) {
    fields("time", time)("value", value)("sprite", sprite);
}

void MotionTrack::Fields(FieldVisitor& fields) {
    fields("object", object)("property", property)("shape", shape)("keys", keys);
}

void MotionEvent::Fields(FieldVisitor& fields) {
    fields("time", time)("method", method)("text", text)("number", number);
}

void MotionTimeline::Fields(FieldVisitor& fields) {
    fields("length", length)("loops", loops)("events", events)("tracks", tracks);
}

PropertyValue MotionTrack::At(float time, bool isStepped) const {
    PropertyValue value;
    if (keys.empty()) return value;
    auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                 [](float time, const MotionKey& key) { return time < key.time; });
    const MotionKey& from = next == keys.begin() ? *next : next[-1];
    const MotionKey& to = next == keys.end() ? from : *next;
    float share = 0;
    if (!isStepped && shape != TrackShape::Step && to.time > from.time) {
        share = (time - from.time) / (to.time - from.time);
        if (shape == TrackShape::Smooth) share = share * share * (3 - 2 * share);
    }
    auto part = [](const MotionKey& key, std::size_t i) {
        return key.value.empty() ? 0 : key.value[std::min(i, key.value.size() - 1)];
    };
    for (std::size_t i = 0; i < 4; ++i) value.numbers[i] = Maths::Lerp(part(from, i), part(to, i), share);
    value.link = const_cast<Sprite*>(from.sprite);
    return value;
}

void MotionEvent::Send(SceneObject* object) const {
    CallArgument argument;
    argument.text = text;
    argument.number = number;
    if (!object->CallByName(method, argument)) {
        Log::Warning("Nothing on " + object->name + " answers the animation event " + method);
    }
}

float MotionTimeline::Length() const {
    if (length > 0) return length;
    float last = events.empty() ? 0 : events.back().time;
    for (const MotionTrack& track : tracks) {
        if (!track.keys.empty()) last = std::max(last, track.keys.back().time);
    }
    return last;
}

Playhead MotionTimeline::At(float progress) const {
    Playhead head;
    if (!(progress > 0)) return head;
    float whole = loops ? std::floor(progress) : 0;
    head.passes = int(whole);
    head.time = std::min(progress - whole, 1.0f) * Length();
    if (head.time > 0) {
        while (head.nextEvent < events.size() && events[head.nextEvent].time <= head.time) ++head.nextEvent;
    }
    return head;
}

const MotionEvent* MotionTimeline::Advance(Playhead& head, float& seconds) const {
    float end = Length();
    while (true) {
        if (head.nextEvent < events.size()) {
            // One behind the end comes at the end.
            float wait = std::max(std::min(events[head.nextEvent].time, end) - head.time, 0.0f);
            if (wait <= seconds) {
                head.time += wait;
                seconds -= wait;
                return &events[head.nextEvent++];
            }
        }
        if (!loops || end <= 0 || head.time + seconds < end) {
            head.time = std::min(head.time + seconds, end);
            seconds = 0;
            return nullptr;
        }
        seconds = std::max(seconds - (end - head.time), 0.0f);
        head = {0, head.passes + 1, 0};
    }
}

float MotionTimeline::Progress(const Playhead& head) const {
    float end = Length();
    return end > 0 ? float(head.passes) + head.time / end : 1;
}
