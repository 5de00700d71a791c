#include "sdk/Scripts/Tools/Tweener.h"

void Tweener::OnWake() {
    done = true;
    direction = false;
}

void Tweener::ResetToBeginning() {
    direction = false;
    Stop();
}

void Tweener::SetToFinished() {
    direction = true;
    Stop();
}

void Tweener::PlayForward() {
    Play(true);
}
void Tweener::PlayReverse() {
    Play(false);
}

void Tweener::Play(bool forward) {
    direction = forward;
    // A run also ends, without a word, when its object is deactivated.
    if (done || !run.IsRunning()) run = StartRoutine(this, TweenRoutine());
}

void Tweener::Stop() {
    done = true;
    StopRoutines(this);
}

Routine Tweener::TweenRoutine() {
    done = false;
    co_await EndOfFrame();
    while (!done) {
        if (direction ? TweenForward() : TweenReverse()) {
            done = true;
            // It may set another one while it runs.
            if (auto finished = onFinished) finished(direction);
            co_return;
        }
        co_await NextFrame();
    }
}
