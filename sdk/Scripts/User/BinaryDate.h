#pragma once

#include <cstdint>
#include <optional>

// The form in which the profile keeps a date and time: one number that holds the moment in Greenwich, marked as local
// time, so that a change of time zone moves with it. Dates here are local seconds since year 1, as Clocks::time.
namespace BinaryDate {

std::int64_t Encode(double localTime);
// None when the number is no date.
std::optional<double> Decode(std::int64_t binary);

}  // namespace BinaryDate
