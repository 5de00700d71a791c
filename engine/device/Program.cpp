#include "engine/device/Program.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <thread>

#include "engine/base/Text.h"

extern char** environ;

bool Program::Start(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t process;
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) return false;
    // It may run for long.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

bool Program::Exists(const std::string& name) {
    const char* folders = std::getenv("PATH");
    return std::ranges::any_of(Text::Split(folders ? folders : "", ':'), [&name](const std::string& folder) {
        return access((folder + "/" + name).c_str(), X_OK) == 0;
    });
}
