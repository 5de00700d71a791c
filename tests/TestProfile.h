#pragma once

#include <filesystem>
#include <string>

#include "engine/device/Preferences.h"

// An empty profile for one test: preferences and files lie in a folder of their own, which goes with the
// test.
class TestProfile {
public:
    TestProfile() {
        std::string name = (std::filesystem::temp_directory_path() / "profile-XXXXXX").string();
        folder = mkdtemp(name.data());
        Preferences::Open(folder);
    }
    ~TestProfile() {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }
    TestProfile(const TestProfile&) = delete;
    TestProfile& operator=(const TestProfile&) = delete;

    // What the next start of the game would find.
    void Reopen() { Preferences::Open(folder); }

    std::string folder;
};
