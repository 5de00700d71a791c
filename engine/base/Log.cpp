#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>
#include <string>
#include <unordered_map>

#include "engine/base/LogWatch.h"

namespace {

struct State {
    std::mutex lock;
    Log::Listener listener;
    bool silent = false;
    std::function<void(LogType, std::string_view)> watcher;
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

void Write(LogLevel level, LogType type, std::string_view line) {
    static constexpr const char* prefixes[] = {"", "Warning: ", "Error: "};
    State& state = GetState();
    Log::Listener listener;
    std::function<void(LogType, std::string_view)> watcher;
    bool silent = false;
    int times = 1;
    {
        std::lock_guard guard(state.lock);
        if (type > state.least) return;
        watcher = state.watcher;
        listener = state.listener;
        silent = state.silent && listener;
        if (level == LogLevel::Error) {
            state.lastError = line;
            times = ++state.errors[state.lastError];
        }
    }
    // What fails in every frame would drown all else.
    if (!silent && IsPowerOfTen(times)) {
        std::string again = times > 1 ? " (" + std::to_string(times) + " times)" : "";
        std::fprintf(stderr, "%s%.*s%s\n", prefixes[int(level)], int(line.size()), line.data(),
                     again.c_str());
    }
    if (listener) listener(level, line);
    if (watcher) watcher(type, line);
}

}  // namespace

void Log::Info(std::string_view line) {
    Write(LogLevel::Info, LogType::Log, line);
}
void Log::Warning(std::string_view line) {
    Write(LogLevel::Warning, LogType::Warning, line);
}
void Log::Error(std::string_view line) {
    Write(LogLevel::Error, LogType::Error, line);
}
void Log::Exception(std::string_view line) {
    Write(LogLevel::Error, LogType::Exception, line);
}

std::string Log::LastError() {
    State& state = GetState();
    std::lock_guard guard(state.lock);
    return state.lastError;
}

void Log::Watch(std::function<void(LogType, std::string_view)> watcher) {
    State& state = GetState();
    std::lock_guard guard(state.lock);
    state.watcher = std::move(watcher);
}

void Log::SetFilter(LogType least) {
    State& state = GetState();
    std::lock_guard guard(state.lock);
    state.least = least;
}

void Log::Listen(Listener listener, bool silent) {
    State& state = GetState();
    std::lock_guard guard(state.lock);
    state.listener = std::move(listener);
    state.silent = silent;
}
