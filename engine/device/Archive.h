#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

// Zip archives in memory, locked with the traditional password encryption, which every zip tool opens.
namespace Archive {

struct Entry {
    std::string name;
    std::string bytes;
};

// The names must differ. Throws std::runtime_error when an entry can't be packed.
std::string Pack(const std::vector<Entry>& entries, const std::string& password);

// An archive from outside may claim to hold anything.
struct Limits {
    std::size_t entries = 1000;
    std::size_t unpackedSize = 64 << 20;
};

// All entries in order, each checked against its checksum. Throws std::runtime_error for a wrong password, a
// damaged archive or one beyond the limits.
std::vector<Entry> Unpack(std::string_view archive, const std::string& password, Limits limits = {});

}  // namespace Archive
