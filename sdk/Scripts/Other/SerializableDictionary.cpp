#include "sdk/Scripts/Other/SerializableDictionary.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr std::int32_t primes[] = {
    3,       7,       11,      17,      23,      29,     37,      47,      59,      71,      89,
    107,     131,     163,     197,     239,     293,    353,     431,     521,     631,     761,
    919,     1103,    1327,    1597,    1931,    2333,   2801,    3371,    4049,    4861,    5839,
    7013,    8419,    10103,   12143,   14591,   17519,  21023,   25229,   30293,   36353,   43627,
    52361,   62851,   75431,   90523,   108631,  130363, 156437,  187751,  225307,  270371,  324449,
    389357,  467237,  560689,  672827,  807403,  968897, 1162687, 1395263, 1674319, 2009191, 2411033,
    2893249, 3471899, 4166287, 4999559, 5999471, 7199369};

}  // namespace

bool PrimeHelper::IsPrime(std::int32_t candidate) {
    if (candidate % 2 == 0) return candidate == 2;
    for (std::int64_t divisor = 3; divisor * divisor <= candidate; divisor += 2)
        if (candidate % divisor == 0) return false;
    return true;
}

std::int32_t PrimeHelper::GetPrime(std::int32_t min) {
    if (min < 0) throw std::invalid_argument("min < 0");
    const auto prime = std::lower_bound(std::begin(primes), std::end(primes), min);
    if (prime != std::end(primes)) return *prime;
    for (std::int64_t candidate = min | 1; candidate < 2147483647; candidate += 2)
        if (IsPrime(std::int32_t(candidate)) && (candidate - 1) % 101 != 0) return std::int32_t(candidate);
    return min;
}

std::int32_t PrimeHelper::ExpandPrime(std::int32_t oldSize) {
    constexpr std::int32_t largest = 2146435069;
    // Beyond the range it turns negative, which GetPrime refuses.
    const auto doubled = std::int32_t(2 * std::uint32_t(oldSize));
    return oldSize < largest && doubled > largest ? largest : GetPrime(doubled);
}

void CheckRoom(std::int32_t index, std::size_t length, std::int32_t count) {
    const std::string lengthText = std::to_string(length);
    if (index < 0 || std::size_t(index) > length)
        throw std::out_of_range(
            Text::Format("index = {0} array.Length = {1}", {std::to_string(index), lengthText}));
    if (length - std::size_t(index) < std::size_t(count))
        throw std::invalid_argument(Text::Format(
            "The number of elements in the dictionary ({0}) is greater than the available space from "
            "index to the end of the destination array {1}.",
            {std::to_string(count), lengthText}));
}
