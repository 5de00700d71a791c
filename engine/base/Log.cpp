#include "engine/base/Log.h"

#include <algorithm>
#include <cstdio>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/LogWatch.h"

namespace {

struct LogWatch {
    Log::Watcher tell;
    bool silent;
};

struct State {
    std::mutex lock;
    std::vector<std::weak_ptr<LogWatch>> watches;
    LogType least = LogType::Log;
    // How often each error was told.
    std::unordered_map<std::string, int> errors;
    std::string lastError;
};

State& GetState() {
    static State state;
    return state;
}

bool IsPowerOfTen(int number) {
    while (number % 10 == 0) number /= 10;
    return number == 1;
}

void Write(LogType type, std::string_view line) {
    State& state = GetState();
    std::vector<std::shared_ptr<LogWatch>> watches;
    int times = 1;
    {
        std::lock_guard guard(state.lock);
        if (type > state.least) return;
        for (const std::weak_ptr<LogWatch>& watch : state.watches) watches.push_back(watch.lock());
        std::erase(watches, nullptr);
        if (type <= LogType::Error) {
            state.lastError = line;
            times = ++state.errors[state.lastError];
        }
    }
    // What fails in every frame would drown all else.
    if (IsPowerOfTen(times) && std::ranges::none_of(watches, &LogWatch::silent)) {
        const char* prefix = type <= LogType::Error ? "Error: " : type == LogType::Warning ? "Warning: " : "";
        std::string again = times > 1 ? " (" + std::to_string(times) + " times)" : "";
        std::fprintf(stderr, "%s%.*s%s\n", prefix, int(line.size()), line.data(), again.c_str());
    }
    for (const std::shared_ptr<LogWatch>& watch : watches) watch->tell(type, line);
}

}  // namespace

void Log::Info(std::string_view line) {
    Write(LogType::Log, line);
}
void Log::Warning(std::string_view line) {
    Write(LogType::Warning, line);
}
void Log::Error(std::string_view line) {
    Write(LogType::Error, line);
}
void Log::Exception(std::string_view line) {
    Write(LogType::Exception, line);
}

std::string Log::LastError() {
    State& state = GetState();
    std::lock_guard guard(state.lock);
    return state.lastError;
}

std::shared_ptr<void> Log::Watch(Watcher watcher, bool silent) {
    auto watch = std::make_shared<LogWatch>(std::move(watcher), silent);
    State& state = GetState();
    std::lock_guard guard(state.lock);
    std::erase_if(state.watches, [](const std::weak_ptr<LogWatch>& other) { return other.expired(); });
    state.watches.push_back(watch);
    return watch;
}

void Log::SetFilter(LogType least) {
    State& state = GetState();
    std::lock_guard guard(state.lock);
    state.least = least;
}
