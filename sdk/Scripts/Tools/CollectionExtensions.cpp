/*
 * Rejects a position outside a list by throwing std::out_of_range, with the position and the limit
 * in the message.
 */
#include "sdk/Scripts/Tools/CollectionExtensions.h"

#include <stdexcept>
#include <string>

void Extensions::Detail::CheckIndex(int index, std::size_t end) {
    if (index < 0 || std::size_t(index) >= end)
        throw std::out_of_range("Position " + std::to_string(index) + " is not from 0 to below " +
                                std::to_string(end));
}
