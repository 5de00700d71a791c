#pragma once

#include <optional>
#include <string>
#include <type_traits>

#include "engine/base/Enumeration.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"

namespace Extensions {

// How the answers of a consent event combine. Every subscriber is asked in any case.
enum class FuncMode { Any = 0, All = 1 };

// What went wrong in a handler, as text for the report. To be called while the exception is being handled.
std::string DescribeFailure();

template <class... Args>
bool Ask(const ConsentEvent<Args...>& event, FuncMode mode, bool onNull,
         std::type_identity_t<Args>... values) {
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

inline bool Execute(const ConsentEvent<>& event, FuncMode mode = FuncMode::Any, bool onNull = false) {
    return Ask(event, mode, onNull);
}
template <class A>
bool Execute(const ConsentEvent<A>& event, std::type_identity_t<A> a, FuncMode mode = FuncMode::Any,
             bool onNull = false) {
    return Ask(event, mode, onNull, a);
}
template <class A, class B>
bool Execute(const ConsentEvent<A, B>& event, std::type_identity_t<A> a, std::type_identity_t<B> b,
             FuncMode mode = FuncMode::Any, bool onNull = false) {
    return Ask(event, mode, onNull, a, b);
}
template <class A, class B, class C>
bool Execute(const ConsentEvent<A, B, C>& event, std::type_identity_t<A> a, std::type_identity_t<B> b,
             std::type_identity_t<C> c, FuncMode mode = FuncMode::Any, bool onNull = false) {
    return Ask(event, mode, onNull, a, b, c);
}
template <class A, class B, class C, class D>
bool Execute(const ConsentEvent<A, B, C, D>& event, std::type_identity_t<A> a, std::type_identity_t<B> b,
             std::type_identity_t<C> c, std::type_identity_t<D> d, FuncMode mode = FuncMode::Any,
             bool onNull = false) {
    return Ask(event, mode, onNull, a, b, c, d);
}

// Lets every subscriber run even when an earlier one fails. None when nobody failed, otherwise the failures'
// texts, one under the other.
template <class... Args>
std::optional<std::string> TryExecute(const Event<Args...>& event, std::type_identity_t<Args>... values) {
    std::optional<std::string> report;
    event.Visit([&](const auto& subscriber) {
        try {
            subscriber(values...);
        } catch (...) {
            report = report ? *report + "\n" + DescribeFailure() : DescribeFailure();
        }
    });
    return report;
}

// The same for a raiser that goes on in any case: what failed is logged.
template <class... Args>
void Tell(const Event<Args...>& event, std::type_identity_t<Args>... values) {
    if (std::optional<std::string> failures = TryExecute(event, values...)) Log::Error(*failures);
}

}  // namespace Extensions

template <>
inline constexpr auto enumMembers<Extensions::FuncMode> = Members<Extensions::FuncMode>({{"Any", 0},
                                                                                         {"All", 1}});
