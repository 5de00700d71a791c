#include "engine/device/WholeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/base/Log.h"

namespace {

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0) {
            if (errno == EINTR) continue;
            return false;
        }
        bytes.remove_prefix(std::size_t(written));
    }
    return true;
}

// A new or renamed file survives a power cut only once its folder is stored, too.
bool StoreFolder(const std::string& folder) {
    int handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0) return false;
    // Some file systems store folders by themselves, and say that they can't be asked.
    bool stored = fsync(handle) == 0 || errno == EINVAL;
    int reason = errno;
    close(handle);
    errno = reason;
    return stored;
}

bool Fail(const std::string& path) {
    Log::Error("Can't write " + path + ": " + std::strerror(errno));
    return false;
}

}  // namespace

std::optional<std::string> WholeFile::Read(const std::string& path) {
    int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) {
        if (errno != ENOENT) Log::Error("Can't read " + path + ": " + std::strerror(errno));
        return std::nullopt;
    }
    std::string content;
    struct stat facts;
    if (fstat(file, &facts) == 0 && facts.st_size > 0) content.reserve(std::size_t(facts.st_size) + 1);
    char block[65536];
    ssize_t count;
    while ((count = read(file, block, sizeof block)) != 0) {
        if (count > 0) {
            content.append(block, std::size_t(count));
        } else if (errno != EINTR) {
            Log::Error("Can't read " + path + ": " + std::strerror(errno));
            close(file);
            return std::nullopt;
        }
    }
    close(file);
    return content;
}

bool WholeFile::Write(const std::string& path, std::span<const std::string_view> parts) {
    std::string folder = std::filesystem::path(path).parent_path().string();
    if (folder.empty()) folder = ".";
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);

    std::string beside = path + ".new";
    int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return Fail(path);
    bool written = true;
    for (std::string_view part : parts) written = written && WriteAll(file, part);
    written = written && fsync(file) == 0;
    int reason = errno;
    if (close(file) != 0 && written) {
        written = false;
        reason = errno;
    }
    if (!written || rename(beside.c_str(), path.c_str()) != 0) {
        if (written) reason = errno;
        unlink(beside.c_str());
        errno = reason;
        return Fail(path);
    }
    return StoreFolder(folder) || Fail(path);
}

bool WholeFile::Write(const std::string& path, std::string_view content) {
    return Write(path, {&content, 1});
}
