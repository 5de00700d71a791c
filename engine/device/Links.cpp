#include "engine/device/Links.h"

#include <spawn.h>
#include <sys/wait.h>

#include <cctype>
#include <thread>

#include "engine/base/Log.h"

extern char** environ;

bool Links::Open(const std::string& link) {
    // What begins like an option or a file name is not for the opener.
    std::size_t scheme = link.find(':');
    if (scheme == 0 || scheme == std::string::npos || !std::isalpha(static_cast<unsigned char>(link[0])) ||
        link.find('\0') != std::string::npos) {
        Log::Error("Not a link: " + link);
        return false;
    }
    std::string opener = "xdg-open";
    std::string address = link;
    char* arguments[] = {opener.data(), address.data(), nullptr};
    pid_t process;
    if (posix_spawnp(&process, opener.c_str(), nullptr, nullptr, arguments, environ) != 0) {
        Log::Warning("This system has no program that opens links.");
        return false;
    }
    // The opener may run as long as the browser does.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}
