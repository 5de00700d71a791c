#include "engine/device/Preferences.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <set>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/device/Digest.h"
#include "engine/device/WholeFile.h"

// Every flush writes a new file, "preferences-" and a number that grows. It holds the changed values and an
// index of all values; a large value that has not changed stays in the older file that holds it, and the
// index points there: most of a profile are backups of the town, and a save changes one of them. The newest
// file is the store. The one before it and every file to which these two point are kept, so there is a good
// copy to fall back on.
//
//     values… | index | position of the index, digest of the index, mark
namespace {

constexpr std::string_view filePrefix = "preferences-";
constexpr std::string_view mark = " preferences 1\n";
constexpr std::size_t endSize = 16 + 1 + 32 + mark.size();
// Smaller values are written anew each time: pointing at them would cost as much.
constexpr std::size_t largeSize = 4096;
// What lies unused in files kept for other values, before everything is written into one file again.
constexpr std::uint64_t unusedLimit = 16 << 20;

struct Place {
    std::uint64_t file = 0;  // none yet
    std::uint64_t position = 0;
    std::uint64_t size = 0;
    std::string digest;
};

struct Value {
    char kind = 't';  // text, integer or float; the last two as decimal text
    std::string text;
    Place place;
    bool isOlder = false;
};

struct Entry {
    char kind;
    Place place;
};
using Index = std::map<std::string, Entry, std::less<>>;

struct StoredFile {
    std::uint64_t size = 0;
    std::set<std::uint64_t> uses;  // files in which its values lie
};

struct Store {
    std::string folder;
    int lock = -1;
    bool changed = false;
    // There are files, but none whose index can be read.
    bool isLost = false;
    // Deleted for good.
    bool isSealed = false;
    std::map<std::string, Value, std::less<>> values;
    std::uint64_t lastFile = 0;
    std::map<std::uint64_t, StoredFile> files;
};

Store& GetStore() {
    static Store store;
    return store;
}

std::string PathOf(const std::string& folder, std::uint64_t file) {
    return fmt::format("{}/{}{:08}", folder, filePrefix, file);
}

std::string DefaultFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && data[0] == '/') return std::string(data) + "/tovrana";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/tovrana";
}

template <class Number>
bool TakeNumber(std::string_view& text, Number& number, int base = 10) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
    if (error != std::errc() || end == text.data() + text.size()) return false;
    text.remove_prefix(std::size_t(end - text.data()) + 1);
    return true;
}

bool ReadIndex(std::string_view file, Index& index) {
    if (file.size() < endSize || !file.ends_with(mark)) return false;
    std::string_view end = file.substr(file.size() - endSize);
    std::string_view digest = end.substr(17, 32);
    std::uint64_t position;
    if (!TakeNumber(end, position, 16) || position > file.size() - endSize) return false;
    std::string_view text = file.substr(position, file.size() - endSize - position);
    if (Digest::Md5(text) != digest) return false;
    while (!text.empty()) {
        Entry entry{text.front(), {}};
        text.remove_prefix(std::min<std::size_t>(text.size(), 2));
        std::size_t keySize;
        if (!TakeNumber(text, entry.place.file) || !TakeNumber(text, entry.place.position) ||
            !TakeNumber(text, entry.place.size) || !TakeNumber(text, keySize) ||
            text.size() < 33 + keySize + 1) {
            return false;
        }
        entry.place.digest = text.substr(0, 32);
        index.emplace(text.substr(33, keySize), entry);
        text.remove_prefix(33 + keySize + 1);
    }
    return true;
}

std::string WriteIndex(const std::map<std::string, Value, std::less<>>& values,
                       const std::vector<Place>& places) {
    std::string text;
    std::size_t i = 0;
    for (const auto& [key, value] : values) {
        const Place& place = places[i++];
        text += fmt::format("{} {} {} {} {} {} {}\n", value.kind, place.file, place.position, place.size,
                            key.size(), place.digest, key);
    }
    return text;
}

// What is left of a stored value; the second is whether it is whole.
std::pair<std::string_view, bool> Find(const std::map<std::uint64_t, std::string>& contents,
                                       const Place& place) {
    auto file = contents.find(place.file);
    if (file == contents.end() || place.position >= file->second.size()) return {{}, place.size == 0};
    std::string_view bytes = std::string_view(file->second).substr(place.position, place.size);
    return {bytes, bytes.size() == place.size && Digest::Md5(bytes) == place.digest};
}

// None when one of them can't be read: it may be whole, and must not be taken for damaged.
std::optional<std::map<std::uint64_t, std::string>> ReadFiles(const std::string& folder) {
    std::map<std::uint64_t, std::string> contents;
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(folder, ignored)) {
        std::string name = file.path().filename().string();
        if (!name.starts_with(filePrefix)) continue;
        std::string_view digits = std::string_view(name).substr(filePrefix.size());
        if (digits.ends_with(".new")) {
            unlink(file.path().c_str());  // a flush that never ended
        } else if (digits.find_first_not_of("0123456789") == std::string_view::npos) {
            std::uint64_t number = 0;
            std::from_chars(digits.data(), digits.data() + digits.size(), number);
            std::optional<std::string> content = WholeFile::Read(file.path().string());
            if (!content) return std::nullopt;
            contents[number] = std::move(*content);
        }
    }
    return contents;
}

// What can't be read any more stays beside the good files.
void PutAside(const std::string& path) {
    Log::Error("Damaged store, kept as " + path + ".damaged");
    rename(path.c_str(), (path + ".damaged").c_str());
}

// The last good one. Without one a reader must be able to tell the value from a missing one, and may not take
// what is left of it for whole.
void TakeOlderCopy(const std::string& key, Value& value, const std::map<std::uint64_t, Index>& indexes,
                   const std::map<std::uint64_t, std::string>& contents) {
    value.text = "damaged";
    for (auto older = std::next(indexes.rbegin()); older != indexes.rend(); ++older) {
        auto copy = older->second.find(key);
        if (copy == older->second.end()) continue;
        auto [copied, isWhole] = Find(contents, copy->second.place);
        if (!isWhole) continue;
        value.kind = copy->second.kind;
        value.text = copied;
        value.isOlder = true;
        return;
    }
}

bool Load(Store& store) {
    auto read = ReadFiles(store.folder);
    if (!read) return false;
    const std::map<std::uint64_t, std::string>& contents = *read;
    std::map<std::uint64_t, Index> indexes;
    std::set<std::uint64_t> damaged;
    for (const auto& [number, content] : contents) {
        StoredFile& file = store.files[number];
        file.size = content.size();
        store.lastFile = number;
        Index index;
        if (!ReadIndex(content, index)) {
            damaged.insert(number);
            continue;
        }
        for (const auto& [key, entry] : index) file.uses.insert(entry.place.file);
        indexes.emplace(number, std::move(index));
    }
    if (!indexes.empty()) {
        for (const auto& [key, entry] : indexes.rbegin()->second) {
            Value& value = store.values[key];
            value.kind = entry.kind;
            value.isOlder = indexes.rbegin()->first < store.lastFile;
            auto [bytes, whole] = Find(contents, entry.place);
            if (whole) {
                value.text = bytes;
                value.place = entry.place;
                continue;
            }
            Log::Error("The stored value \"" + key + "\" is damaged.");
            damaged.insert(entry.place.file);
            TakeOlderCopy(key, value, indexes, contents);
        }
    }
    store.isLost = indexes.empty() && !contents.empty();
    if (damaged.empty() || store.isLost) return true;

    // Good values may lie in a damaged file, so everything is stored anew before it moves aside.
    for (auto& [key, value] : store.values) value.place = {};
    for (std::uint64_t number : damaged) store.files.erase(number);
    store.changed = true;
    if (!Preferences::Flush()) return true;
    for (std::uint64_t number : damaged) {
        if (contents.contains(number)) PutAside(PathOf(store.folder, number));
    }
    return true;
}

std::string_view Read(std::string_view key, char kind, std::string_view missing = {}) {
    const Store& store = GetStore();
    auto value = store.values.find(key);
    return value == store.values.end() || value->second.kind != kind ? missing : value->second.text;
}

void Change(std::string_view key, char kind, std::string_view text) {
    Store& store = GetStore();
    auto found = store.values.find(key);
    if (found == store.values.end()) {
        found = store.values.emplace(key, Value{}).first;
    } else if (found->second.kind == kind && found->second.text == text) {
        return;
    }
    found->second = {kind, std::string(text), {}};
    store.changed = true;
}

template <class Number>
Number ReadNumber(std::string_view key, char kind, Number missing) {
    std::string_view text = Read(key, kind);
    std::from_chars(text.data(), text.data() + text.size(), missing);
    return missing;
}

// Keeps the two newest files and those in which their values lie.
void RemoveOldFiles(Store& store) {
    std::set<std::uint64_t> kept;
    int newest = 0;
    for (auto file = store.files.rbegin(); file != store.files.rend() && newest < 2; ++file, ++newest) {
        kept.insert(file->first);
        kept.insert(file->second.uses.begin(), file->second.uses.end());
    }
    std::erase_if(store.files, [&](const auto& file) {
        if (kept.contains(file.first)) return false;
        unlink(PathOf(store.folder, file.first).c_str());
        return true;
    });
}

}  // namespace

bool Preferences::Open(const std::string& profileFolder) {
    Store& store = GetStore();
    if (store.lock >= 0) close(store.lock);
    store = {};
    std::string folder = profileFolder.empty() ? DefaultFolder() : profileFolder;
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    int lock = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    bool isWritable = lock >= 0 && access(folder.c_str(), W_OK) == 0;
    // Some shared folders have no locks. The town can be played there all the same.
    bool isTaken = isWritable && flock(lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    if (!isWritable || isTaken) {
        Log::Error(isWritable ? "Another running game uses the profile folder " + folder
                              : "Can't use the profile folder " + folder);
        if (lock >= 0) close(lock);
        return false;
    }
    store.lock = lock;
    store.folder = folder;
    if (!Load(store)) {
        Log::Error("The profile in " + folder + " can't be read. Is it another user's?");
        store = {};
        close(lock);
        return false;
    }
    return true;
}

bool Preferences::IsLost() {
    return GetStore().isLost;
}

void Preferences::BeginAnew() {
    Store& store = GetStore();
    if (!std::exchange(store.isLost, false)) return;
    for (const auto& [number, file] : store.files) PutAside(PathOf(store.folder, number));
    store.files.clear();
}

const std::string& Preferences::Folder() {
    return GetStore().folder;
}

std::string Preferences::GetText(std::string_view key, std::string_view missing) {
    return std::string(Read(key, 't', missing));
}

std::int32_t Preferences::GetInteger(std::string_view key, std::int32_t missing) {
    return ReadNumber(key, 'i', missing);
}

float Preferences::GetFloat(std::string_view key, float missing) {
    return ReadNumber(key, 'f', missing);
}

void Preferences::SetText(std::string_view key, std::string_view value) {
    Change(key, 't', value);
}
void Preferences::SetInteger(std::string_view key, std::int32_t value) {
    Change(key, 'i', fmt::format("{}", value));
}
void Preferences::SetFloat(std::string_view key, float value) {
    Change(key, 'f', fmt::format("{}", value));
}

bool Preferences::Has(std::string_view key) {
    return GetStore().values.contains(key);
}

bool Preferences::IsOlder(std::string_view key) {
    const Store& store = GetStore();
    auto value = store.values.find(key);
    return value != store.values.end() && value->second.isOlder;
}

void Preferences::Delete(std::string_view key) {
    Store& store = GetStore();
    auto value = store.values.find(key);
    if (value == store.values.end()) return;
    store.values.erase(value);
    store.changed = true;
}

void Preferences::DeleteAll() {
    Store& store = GetStore();
    store.changed = store.changed || !store.values.empty();
    store.values.clear();
}

void Preferences::DeleteForGood() {
    DeleteAll();
    Flush();
    Store& store = GetStore();
    // Also what a flush keeps to fall back on, what was damaged, and everything when there was no room for
    // one.
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(store.folder, ignored)) {
        if (file.path().filename().string().starts_with(filePrefix)) unlink(file.path().c_str());
    }
    store.files.clear();
    store.isSealed = true;
}

bool Preferences::Flush() {
    Store& store = GetStore();
    if (store.isSealed) return true;
    if (store.lock < 0) {
        Log::Error("Preferences can't be stored: no profile folder is open.");
        return false;
    }
    if (!store.changed) return true;
    if (store.isLost) return false;

    std::uint64_t needed = 0;
    std::uint64_t stored = 0;
    for (const auto& [key, value] : store.values) needed += value.text.size();
    for (const auto& [number, file] : store.files) stored += file.size;
    // The newest two files may each hold a copy of everything.
    bool writeAll = stored > 2 * needed + unusedLimit;

    std::uint64_t number = ++store.lastFile;
    StoredFile file;
    std::vector<Place> places;
    std::vector<std::string_view> parts;
    for (const auto& [key, value] : store.values) {
        Place place = value.place;
        if (place.file == 0 || place.size < largeSize || writeAll) {
            if (place.digest.empty()) place.digest = Digest::Md5(value.text);
            place.file = number;
            place.position = file.size;
            place.size = value.text.size();
            file.size += place.size;
            parts.push_back(value.text);
        }
        file.uses.insert(place.file);
        places.push_back(std::move(place));
    }
    std::string index = WriteIndex(store.values, places);
    std::string end = fmt::format("{:016x} {}{}", file.size, Digest::Md5(index), mark);
    parts.push_back(index);
    parts.push_back(end);
    file.size += index.size() + end.size();
    std::string path = PathOf(store.folder, number);
    if (!WholeFile::Write(path, parts)) {
        // It may stand there all the same, and the next start mustn't read what failed.
        unlink(path.c_str());
        return false;
    }

    std::size_t i = 0;
    for (auto& [key, value] : store.values) value.place = std::move(places[i++]);
    store.files[number] = std::move(file);
    store.changed = false;
    RemoveOldFiles(store);
    return true;
}
