#pragma once

#include <optional>
#include <string>
#include <utility>

#include "engine/base/Enumeration.h"
#include "engine/base/Event.h"

namespace Extensions {

// How the answers of a consent event combine. Every subscriber is asked in any case.
enum class FuncMode { Any = 0, All = 1 };

// What went wrong in a handler, as text for the report. To be called while the exception is being handled.
std::string DescribeFailure();

template <class... Args, class... Values>
void Execute(const Event<Args...>& event, Values&&... values) {
    event(std::forward<Values>(values)...);
}

template <class... Args>
bool Execute(const ConsentEvent<Args...>& event, std::type_identity_t<Args>... values,
             FuncMode mode = FuncMode::Any, bool onNull = false) {
    if (event.IsEmpty()) return onNull;
    if (mode != FuncMode::Any && mode != FuncMode::All) return false;
    bool any = false;
    bool all = true;
    event.Visit([&](const auto& subscriber) {
        bool answer = subscriber(values...);
        any |= answer;
        all &= answer;
    });
    return mode == FuncMode::Any ? any : all;
}

// Lets every subscriber run even when an earlier one fails. None when nobody failed, otherwise the failures'
// texts, one under the other.
template <class First, class Second>
std::optional<std::string> TryExecute(const Event<First, Second>& event, std::type_identity_t<First> first,
                                      std::type_identity_t<Second> second) {
    std::optional<std::string> report;
    event.Visit([&](const auto& subscriber) {
        try {
            subscriber(first, second);
        } catch (...) {
            report = report ? *report + "\n" + DescribeFailure() : DescribeFailure();
        }
    });
    return report;
}

}  // namespace Extensions

template <>
inline constexpr auto enumMembers<Extensions::FuncMode> = Members<Extensions::FuncMode>({{"Any", 0},
                                                                                         {"All", 1}});
