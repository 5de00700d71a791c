#pragma once

#include <cstdint>

// The form in which the profile keeps a moment: one number that holds it in Greenwich time, so that a journey
// to another time zone moves it along. In the game moments are local seconds since year 1.
namespace BinaryDate {

std::int64_t Encode(double unixSeconds);
// Throws when the number is no date.
double Decode(std::int64_t binary);

}  // namespace BinaryDate
