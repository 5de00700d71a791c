#include "sdk/Scripts/Bubbles/BalloonBubble.h"

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"

void BalloonBubble::Fields(FieldVisitor& fields) {
    Bubble::Fields(fields);
    fields("sprite", sprite)("image", image);
    fields.Method("Reset", this, &BalloonBubble::Reset)
        .Method("StopBaloon", this, &BalloonBubble::StopBaloon);
}

void BalloonBubble::Reset() {
    image->sprite = Extensions::GetRandom(sprite);
    rise.Stop();
    rise = StartRoutine(this, MoveUp());
}

Routine BalloonBubble::MoveUp() {
    for (float height = 0;; height += 3 * Time::Delta()) {
        GetObject()->SetLocalPosition({0, height, 0});
        co_await NextFrame();
    }
}

void BalloonBubble::StopBaloon() {
    DestroyNow(this);
}
