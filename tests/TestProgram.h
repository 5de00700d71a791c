#pragma once

#include <sys/stat.h>

#include <chrono>
#include <cstdlib>
#include <string>
#include <thread>

#include "engine/device/WholeFile.h"

// Takes the place of a program of this system, and only notes the words that it was started with.
class TestProgram {
public:
    TestProgram(const std::string& folder, const std::string& name)
        : file(folder + "/" + name), path(std::getenv("PATH")) {
        WholeFile::Write(file, "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.part\" && mv \"$0.part\" \"$0.got\"\n");
        chmod(file.c_str(), 0700);
        setenv("PATH", (folder + ":" + path).c_str(), 1);
    }
    ~TestProgram() { setenv("PATH", path.c_str(), 1); }
    TestProgram(const TestProgram&) = delete;
    TestProgram& operator=(const TestProgram&) = delete;

    bool WasStarted() const { return WholeFile::Read(file + ".got").has_value(); }
    // Waits for its start. "|" stands behind each word.
    std::string Words() const {
        for (int i = 0; i < 1000 && !WasStarted(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        return WholeFile::Read(file + ".got").value_or("");
    }

private:
    std::string file;
    std::string path;
};
