#pragma once

#include <string>

// What the machine and the system say about themselves. Sizes are in megabytes, 0 when unknown.
struct DeviceInfo {
    std::string model;
    std::string name;
    std::string type;
    std::string operatingSystem;
    std::string processor;
    int processorFrequency = 0;  // MHz
    int systemMemory = 0;
    int graphicsMemory = 0;
    std::string language;  // its English name, "German"; "Unknown" when it has none here
    std::string culture;   // two letters, "de"; "iv" when the system has no language set

    // Read once.
    static const DeviceInfo& Get();
    // 32 hexadecimal digits, made with the profile and kept with it.
    static std::string UniqueId();
};

// The running program, as its build settings name it.
struct ApplicationInfo {
    std::string identifier;
    std::string version;
    std::string productName;
    std::string installer;
    std::string installMode;
    std::string engineVersion;
    // Grows with each build that is published.
    int revision = 0;

    static ApplicationInfo Get();
};
