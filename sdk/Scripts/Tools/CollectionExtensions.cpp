#include "sdk/Scripts/Tools/CollectionExtensions.h"

#include <stdexcept>
#include <string>

void Extensions::Detail::CheckIndex(int index, std::size_t end) {
    if (index < 0 || std::size_t(index) >= end)
        throw std::out_of_range("position " + std::to_string(index) + " lies outside 0 to " +
                                std::to_string(end) + " of the list");
}
