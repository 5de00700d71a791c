#include "engine/base/Time.h"

#include <chrono>
#include <cmath>
#include <ctime>

namespace {

struct State {
    double now = 0;
    double unscaledNow = 0;
    float delta = 0;
    float unscaledDelta = 0;
    float smoothDelta = 0;
    float scale = 1;
    std::int64_t frame = 0;
    bool fixedWall = false;
    double unix = 0;
    std::int64_t localOffset = 0;  // while the wall clock is fixed
};

State state;

void ReadSystemClock() {
    using namespace std::chrono;
    state.unix = duration<double>(system_clock::now().time_since_epoch()).count();
}

}  // namespace

double Time::Now() {
    return state.now;
}
float Time::Delta() {
    return state.delta;
}
float Time::SmoothDelta() {
    return state.smoothDelta;
}
double Time::UnscaledNow() {
    return state.unscaledNow;
}
float Time::UnscaledDelta() {
    return state.unscaledDelta;
}
std::int64_t Time::Frame() {
    return state.frame;
}
void Time::SetScale(float scale) {
    state.scale = scale < 0 ? 0 : scale;
}

void Time::Advance(float seconds) {
    state.unscaledDelta = seconds;
    state.delta = seconds * state.scale;
    state.smoothDelta =
        state.smoothDelta == 0 ? state.delta : state.smoothDelta + (state.delta - state.smoothDelta) * 0.2f;
    state.now += state.delta;
    state.unscaledNow += seconds;
    ++state.frame;
    if (state.fixedWall) {
        state.unix += seconds;
    } else {
        ReadSystemClock();
    }
}

double Time::UnixExact() {
    if (!state.fixedWall && state.unix == 0) ReadSystemClock();
    return state.unix;
}

std::int64_t Time::Unix() {
    return std::int64_t(std::floor(UnixExact()));
}

std::int64_t Time::LocalOffset(double unixSeconds) {
    if (state.fixedWall) return state.localOffset;
    std::time_t seconds = std::time_t(unixSeconds);
    std::tm local{};
    localtime_r(&seconds, &local);
    return local.tm_gmtoff;
}

void Time::SetUnix(double seconds, std::int64_t localOffset) {
    state.fixedWall = true;
    state.unix = seconds;
    state.localOffset = localOffset;
}

void Time::UseSystemClock() {
    state.fixedWall = false;
    ReadSystemClock();
}
