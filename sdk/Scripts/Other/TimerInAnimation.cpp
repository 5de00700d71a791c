#include "sdk/Scripts/Other/TimerInAnimation.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Tools/Clocks.h"

void TimerInAnimation::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("timeText", timeText)("fullTime", fullTime);
    fields.Method("StartTimer", this, &TimerInAnimation::StartTimer);
}

void TimerInAnimation::StartTimer() {
    StopRoutines(this);
    StartRoutine(this, Count());
}

Routine TimerInAnimation::Count() {
    Ref<WindowBase> window = GetObject()->GetComponentInParent<WindowBase>();
    for (float currentTime = fullTime;; --currentTime) {
        timeText->text = Clocks::SecToTime(currentTime);
        if (!window || !window->IsOpened()) co_return;
        co_await Seconds(1);
    }
}
