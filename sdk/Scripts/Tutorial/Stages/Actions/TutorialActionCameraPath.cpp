#include "sdk/Scripts/Tutorial/Stages/Actions/TutorialActionCameraPath.h"

#include "engine/base/Fields.h"
#include "engine/base/Time.h"
#include "sdk/Scripts/Game/GameCamera.h"

void TutorialActionCameraPath::Fields(FieldVisitor& fields) {
    TutorialAction::Fields(fields);
    fields("path", path);
}

void TutorialActionCameraPath::PathElement::Fields(FieldVisitor& fields) {
    fields("Position", Position)("Time", Time);
}

void TutorialActionCameraPath::Begin() {
    if (path.empty()) return Complete();
    std::vector<Vector3> points;
    float duration = 0;
    for (const PathElement& element : path) {
        points.push_back(element.Position);
        duration += element.Time;
    }
    StartRoutine(this, Travel(PathMotion(points), duration));
}

Routine TutorialActionCameraPath::Travel(PathMotion way, float duration) {
    for (float time = 0; time < duration; time += Time::Delta()) {
        GameCamera::instance()->ShowInstant(way.PointAt(time / duration));
        co_await NextFrame();
    }
    Complete();
}

void TutorialActionCameraPath::End() {
    StopRoutines(this);
}
