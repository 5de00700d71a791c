#include "game/Scripts/GUI/Windows/Roulette/ColorChanger.h"

#include "engine/base/Fields.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/interface/Image.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/ClipPlayer.h"

void ColorChanger::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Colors", Colors)("timer", timer)("image", image)("animation", animation);
}

void ColorChanger::Update() {
    tm -= Time::Delta();
    if (tm < 0 && !Colors.empty()) {
        cno = (cno + 1) % Colors.size();
        tm = float(timer);
        image->color = Colors[cno];
    }
    tm2 -= Time::Delta();
    if (tm2 < 0) {
        tm2 = float(Random::Range(5, 30));
        if (animation && !animation->clips.empty()) animation->Play(animation->clips.front()->title);
    }
}
