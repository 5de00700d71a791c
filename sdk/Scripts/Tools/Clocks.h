#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

// The game's clock: whole seconds of local time, the same for all of a frame. Every timer stores its end on
// this clock.
class Clocks : public Component {
public:
    // Local seconds since year 1; 0 until the clock wakes.
    static std::int64_t time;
    // Once a frame.
    inline static Static<Event<>> OnTick;

    void OnWake() override;
    void Start() override { Refresh(); }
    void Update() override { Refresh(); }

    static std::int64_t timeSienceStartup();
    static std::int64_t totalTimeInGame();
    // Takes only the first value of a run that isn't 0.
    static void SetTotalTimeInGame(std::int64_t seconds);
    static std::int64_t UnixTime();
    // From seconds since 1970 in Greenwich to local seconds since year 1.
    static double ToTime(double unixSeconds);
    // The same moment as `time`, with its fraction.
    static double Now();

    // When a wait ends that was to end then. It never lasts longer than its whole length, though the clock
    // may have been set back.
    static std::int64_t Limited(std::int64_t end, std::int64_t length) {
        return std::min(end, time + length);
    }

    // "2 h 10 min" in the chosen language.
    static std::string SecToTime(float seconds);
    // "2:10" or "05:07".
    static std::string SecToTimeWithoutLetters(float seconds);
    // The four digits of a clock: hours and minutes, below an hour minutes and seconds.
    static std::vector<int> SecToArray(float seconds);
    static std::string HourToString(int hour);
    // Of the day, 0 to 23.
    static int HourOf(double time) { return int(std::int64_t(time) / 3600 % 24); }
    // The next of these hours of the day after the current one.
    static int GetClosestHour(std::vector<int> hours);

    static void InitStatics();

private:
    static void Refresh();
};
