#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>
#include <set>

namespace {

struct State {
    std::mutex lock;
    Log::Listener listener;
    bool silent = false;
    std::set<std::string, std::less<>> pending;
};

State& GetState() {
    static State state;
    return state;
}

void Write(LogLevel level, std::string_view line) {
    static constexpr const char* prefixes[] = {"", "Warning: ", "Error: "};
    State& state = GetState();
    Log::Listener listener;
    bool silent;
    {
        std::lock_guard guard(state.lock);
        listener = state.listener;
        silent = state.silent && listener;
    }
    if (!silent) {
        std::fprintf(stderr, "%s%.*s\n", prefixes[int(level)], int(line.size()), line.data());
    }
    if (listener) listener(level, line);
}

}  // namespace

void Log::Info(std::string_view line) {
    Write(LogLevel::Info, line);
}
void Log::Warning(std::string_view line) {
    Write(LogLevel::Warning, line);
}
void Log::Error(std::string_view line) {
    Write(LogLevel::Error, line);
}

void Log::Listen(Listener listener, bool silent) {
    State& state = GetState();
    std::lock_guard guard(state.lock);
    state.listener = std::move(listener);
    state.silent = silent;
}

void Pending(std::string_view operation) {
    State& state = GetState();
    {
        std::lock_guard guard(state.lock);
        if (!state.pending.emplace(operation).second) return;
    }
    Log::Info("Pending: " + std::string(operation));
}
