#include <doctest/doctest.h>

#include "engine/base/LogWatch.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/DataFolder.h"
#include "engine/device/DeviceInfo.h"
#include "engine/device/Links.h"
#include "tests/TestProfile.h"
#include "tests/TestProgram.h"

TEST_CASE("Files of the data folder stay inside it") {
    TestProfile profile;
    CHECK(DataFolder::Write("Loaded/vrenn/b.png", "picture"));
    CHECK(DataFolder::Write(DataFolder::Path() + "/Loaded/vrenn/a.txt", ""));
    CHECK(DataFolder::Read("Loaded/vrenn/b.png") == "picture");
    CHECK(DataFolder::Has("Loaded/vrenn/a.txt"));
    CHECK_FALSE(DataFolder::Has("Loaded"));
    CHECK(DataFolder::Remove("Loaded/vrenn/b.png"));
    CHECK_FALSE(DataFolder::Read("Loaded/vrenn/b.png").has_value());

    int errors = 0;
    auto watch = Log::Watch([&](LogType type, std::string_view) { errors += type <= LogType::Error; }, true);
    for (std::string name : {"../lock", "/etc/hostname", "a/../../lock", "Loaded/.."}) {
        CAPTURE(name);
        CHECK_FALSE(DataFolder::Read(name).has_value());
        CHECK_FALSE(DataFolder::Write(name, "x"));
        CHECK_FALSE(DataFolder::Remove(name));
    }
    CHECK(errors == 12);
}

TEST_CASE("A link is one argument, never a command") {
    TestProfile profile;
    TestProgram opener(profile.folder, "xdg-open");
    std::string link = "mailto:help@example.com?subject=a b;$(touch x)&body='\"";
    CHECK(Links::Open(link));
    CHECK(opener.Words() == link + "|");

    auto watch = Log::Watch([](LogType, std::string_view) {}, true);
    CHECK_FALSE(Links::Open("--version"));
    CHECK_FALSE(Links::Open("/etc/passwd"));
}

TEST_CASE("The build settings of the game are complete") {
    TestProfile profile;
    CHECK(ApplicationInfo::Get().productName == "Tovrana");
    CHECK(BuildSettings::Get("archive.prefix").size() == 10);
    std::string id = DeviceInfo::UniqueId();
    CHECK(id.size() == 32);
    CHECK(DeviceInfo::UniqueId() == id);
    CHECK(DeviceInfo::Get().systemMemory > 0);
}
