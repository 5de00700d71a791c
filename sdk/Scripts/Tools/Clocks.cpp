/*
 * Keeps one whole-second local time, refreshed on waking, on start and at each update, and turns
 * durations and hours into texts or digits. Refresh stores the new time before it raises OnTick,
 * so listeners already read the new value. The session's length is that time less the one noted on
 * waking, and the total adds an amount that is set separately.
 */
#include "sdk/Scripts/Tools/Clocks.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "sdk/Scripts/Localization/Language.h"

std::int64_t Clocks::time = 0;

namespace {

constexpr std::int64_t yearOneToEpoch = 62135596800;

std::int64_t sessionStartAt = 0;
std::int64_t totalTimeEx = 0;

struct Duration {
    explicit Duration(float length) {
        // Rounds to milliseconds before the fraction is dropped, so a float just short of a whole
        // second still counts as that second: 59.9996 becomes 60000 ms and thus 60 s, while 59.9
        // stays 59.
        std::int64_t total = RoundAway<std::int64_t>(double(length) * 1000) / 1000;
        hours = int(total / 3600);
        minutes = int(total / 60 % 60);
        seconds = int(total % 60);
    }
    int hours;
    int minutes;
    int seconds;
};

std::string TwoDigits(int number) {
    return number < 10 ? "0" + std::to_string(number) : std::to_string(number);
}

// Languages count hours in up to three forms.
const char* HourKey(int hours) {
    int last = hours % 10;
    bool isTeen = hours >= 10 && hours <= 19;
    // Must come before the tests of the last digit, because 11 to 14 take the third form although
    // they end in 1 to 4: 11 gives "time_h5", but 21 gives "time_h1" and 22 "time_h2".
    if (isTeen) return "time_h5";
    if (last == 1) return "time_h1";
    return last >= 2 && last <= 4 ? "time_h2" : "time_h5";
}

}  // namespace

void Clocks::Refresh() {
    time = std::int64_t(std::floor(Now()));
    OnTick();
}

void Clocks::OnWake() {
    Refresh();
    sessionStartAt = time;
}

double Clocks::ToTime(double unixSeconds) {
    return unixSeconds + double(Time::LocalOffset(unixSeconds)) + double(yearOneToEpoch);
}
double Clocks::Now() {
    return ToTime(Time::UnixExact());
}
std::int64_t Clocks::UnixTime() {
    return Time::Unix();
}

std::int64_t Clocks::timeSienceStartup() {
    return time - sessionStartAt;
}
std::int64_t Clocks::totalTimeInGame() {
    return timeSienceStartup() + totalTimeEx;
}

void Clocks::SetTotalTimeInGame(std::int64_t seconds) {
    if (totalTimeEx == 0) totalTimeEx = seconds;
}

std::string Clocks::SecToTime(float seconds) {
    Duration duration(seconds);
    std::string hours = std::to_string(duration.hours), minutes = std::to_string(duration.minutes);
    // From an hour up the seconds are dropped: 7384 s is 2 h 3 min 4 s and shows 2 and 3, while
    // 7204 s shows the hours alone.
    if (duration.hours > 0) {
        if (duration.minutes != 0) return Language::Get("time_hm", {hours, minutes});
        return Language::Get(HourKey(duration.hours), {hours});
    }
    if (duration.minutes == 0) return Language::Get("time_s", {std::to_string(duration.seconds)});
    if (duration.seconds == 0) return Language::Get("time_m", {minutes});
    return Language::Get("time_ms", {minutes, std::to_string(duration.seconds)});
}

std::string Clocks::SecToTimeWithoutLetters(float seconds) {
    Duration duration(seconds);
    if (duration.hours > 0) return std::to_string(duration.hours) + ":" + TwoDigits(duration.minutes);
    return TwoDigits(duration.minutes) + ":" + TwoDigits(duration.seconds);
}

std::vector<int> Clocks::SecToArray(float seconds) {
    Duration duration(seconds);
    // Two digits hold no more.
    int hours = std::min(duration.hours, 99);
    // 7384 s gives {0, 2, 0, 3} and 307 s gives {0, 5, 0, 7}.
    int left = hours > 0 ? hours : duration.minutes;
    int right = hours > 0 ? duration.minutes : duration.seconds;
    return {left / 10, left % 10, right / 10, right % 10};
}

std::string Clocks::HourToString(int hour) {
    hour = std::clamp(hour, 0, 23);
    if (Language::CurrentLanguage() == LanguageCode::RU) return std::to_string(hour) + ":00";
    if (hour == 0) return "12 am";
    if (hour == 12) return "12 pm";
    return hour > 12 ? std::to_string(hour - 12) + " pm" : std::to_string(hour) + " am";
}

int Clocks::GetClosestHour(std::vector<int> hours) {
    if (hours.empty()) return 5;
    std::sort(hours.begin(), hours.end());
    int current = HourOf(Now());
    // Finds the first hour strictly later than the current one and wraps to the earliest of the
    // next day: with {8, 20} the answer is 20 at 9 o'clock, but 8 at 20 o'clock.
    auto next = std::upper_bound(hours.begin(), hours.end(), current);
    return next == hours.end() ? hours.front() : *next;
}

void Clocks::InitStatics() {
    time = sessionStartAt = totalTimeEx = 0;
}
