#include "engine/device/Preferences.h"

#include <doctest/doctest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <fstream>
#include <vector>

#include "engine/base/LogWatch.h"
#include "tests/TestProfile.h"

namespace {

bool hasLocks = true;
bool areFoldersStored = true;

// Collects the error lines that the test expects.
class Errors {
public:
    Errors() {
        watch = Log::Watch(
            [this](LogType type, std::string_view line) {
                if (type <= LogType::Error) lines.emplace_back(line);
            },
            true);
    }
    std::vector<std::string> lines;

private:
    std::shared_ptr<void> watch;
};

std::vector<std::string> StoreFiles(const std::string& folder) {
    std::vector<std::string> files;
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        std::string name = file.path().filename().string();
        if (name.starts_with("preferences-") && !name.ends_with(".damaged"))
            files.push_back(file.path().string());
    }
    std::sort(files.begin(), files.end());
    return files;
}

void Overwrite(const std::string& path, std::size_t position, std::string_view bytes) {
    std::fstream file(path, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(std::streamoff(position));
    file.write(bytes.data(), std::streamsize(bytes.size()));
}

std::string Town(int save) {
    return std::string(std::size_t(200000 + save), char('a' + save % 26));
}

}  // namespace

// Some shared folders refuse every lock.
extern "C" int flock(int file, int operation) noexcept {
    if (hasLocks) return int(syscall(SYS_flock, file, operation));
    errno = ENOLCK;
    return -1;
}
// On a failing disk a file may be stored, and its folder not.
extern "C" int fsync(int file) {
    struct stat facts;
    if (areFoldersStored || fstat(file, &facts) != 0 || !S_ISDIR(facts.st_mode))
        return int(syscall(SYS_fsync, file));
    errno = EIO;
    return -1;
}

TEST_CASE("Preferences keep their values, and only what was flushed") {
    TestProfile profile;
    Preferences::SetText("empty", "");
    Preferences::SetText("town", Town(1));
    Preferences::SetText("odd \n key", std::string("a\0b\n", 4));
    Preferences::SetInteger("SFX", -2147483647 - 1);
    Preferences::SetFloat("zoom", 0.1f);
    CHECK(Preferences::Flush());
    Preferences::SetInteger("SFX", 1);
    Preferences::Delete("town");
    profile.Reopen();

    CHECK(Preferences::Has("empty"));
    CHECK(Preferences::GetText("empty", "missing") == "");
    CHECK(Preferences::GetText("town") == Town(1));
    CHECK(Preferences::GetText("odd \n key") == std::string("a\0b\n", 4));
    CHECK(Preferences::GetInteger("SFX") == -2147483647 - 1);
    CHECK(Preferences::GetFloat("zoom") == 0.1f);
    CHECK(Preferences::GetInteger("town", 7) == 7);
    CHECK_FALSE(Preferences::Has("other"));

    Preferences::DeleteAll();
    CHECK(Preferences::Flush());
    profile.Reopen();
    CHECK_FALSE(Preferences::Has("empty"));
}

TEST_CASE("A flush writes large values only when they changed, and old files go") {
    TestProfile profile;
    Preferences::SetText("friend", std::string(1000000, 'f'));
    CHECK(Preferences::Flush());
    for (int i = 0; i < 10; ++i) {
        Preferences::SetInteger("SFX", i);
        CHECK(Preferences::Flush());
        CHECK(Preferences::Flush());
    }
    std::vector<std::string> files = StoreFiles(profile.folder);
    REQUIRE(files.size() == 3);
    CHECK(std::filesystem::file_size(files.back()) < 1000);
    profile.Reopen();
    CHECK(Preferences::GetText("friend").size() == 1000000);
    CHECK(Preferences::GetInteger("SFX") == 9);
}

TEST_CASE("A damaged store falls back on good copies and keeps the damaged file") {
    TestProfile profile;
    Preferences::SetText("data_1", Town(3));
    Preferences::SetText("data_0", Town(1));
    Preferences::SetText("byed", "a");
    CHECK(Preferences::Flush());
    Preferences::SetText("data_0", Town(2));
    Preferences::SetText("byed", "b");
    CHECK(Preferences::Flush());
    std::vector<std::string> files = StoreFiles(profile.folder);
    REQUIRE(files.size() == 2);

    std::string town = Town(1);
    std::string bought = "b";
    std::string backup = Town(3);
    SUBCASE("the newest file is torn") {
        std::filesystem::resize_file(files[1], std::filesystem::file_size(files[1]) / 2);
        bought = "a";
    }
    SUBCASE("the newest file is empty") {
        std::filesystem::resize_file(files[1], 0);
        bought = "a";
    }
    SUBCASE("a value is damaged that has an older copy") {
        Overwrite(files[1], 5000, "damage");
    }
    SUBCASE("a value is damaged that has no other copy: its reader sees the damage") {
        Overwrite(files[0], 300000, "damage");
        town = Town(2);
        backup = "damaged";
    }
    SUBCASE("a file is lost in which unchanged values lie") {
        std::filesystem::remove(files[0]);
        town = Town(2);
        backup = "damaged";
    }

    {
        Errors errors;
        profile.Reopen();
        CHECK_FALSE(errors.lines.empty());
    }
    for (int start = 0; start < 2; ++start) {
        CHECK(Preferences::IsOlder("data_0") == (start == 0 && town == Town(1)));
        CHECK(Preferences::GetText("data_0") == town);
        CHECK(Preferences::GetText("byed") == bought);
        CHECK(Preferences::GetText("data_1") == backup);
        Errors errors;
        profile.Reopen();
        CHECK(errors.lines.empty());
    }
}

TEST_CASE("When nothing can be found in any file, all are left alone until the player gives them up") {
    TestProfile profile;
    for (int save = 1; save <= 2; ++save) {
        Preferences::SetText("data_0", Town(save));
        CHECK(Preferences::Flush());
    }
    std::vector<std::string> files = StoreFiles(profile.folder);
    for (const std::string& file : files) Overwrite(file, std::filesystem::file_size(file) - 5, "damage");
    for (int start = 0; start < 2; ++start) {
        profile.Reopen();
        CHECK(Preferences::IsLost());
        Preferences::SetInteger("SFX", start);
        CHECK_FALSE(Preferences::Flush());
        CHECK(StoreFiles(profile.folder) == files);
    }
    Errors errors;
    Preferences::BeginAnew();
    CHECK(Preferences::Flush());
    profile.Reopen();
    CHECK(Preferences::GetInteger("SFX") == 1);
    CHECK(std::filesystem::exists(files[0] + ".damaged"));
}

TEST_CASE("A file that can't be read isn't taken for damaged") {
    TestProfile profile;
    Preferences::SetText("data_0", Town(1));
    CHECK(Preferences::Flush());
    std::string unreadable = profile.folder + "/preferences-00000009";
    std::filesystem::create_directory(unreadable);
    {
        Errors errors;
        CHECK_FALSE(Preferences::Open(profile.folder));
        CHECK_FALSE(Preferences::Flush());
        CHECK_FALSE(errors.lines.empty());
    }
    std::filesystem::remove(unreadable);
    profile.Reopen();
    CHECK(Preferences::GetText("data_0") == Town(1));
}

TEST_CASE("A full disk keeps the last flushed state and the changes in memory") {
    TestProfile profile;
    Preferences::SetText("data_0", Town(1));
    CHECK(Preferences::Flush());

    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    auto handler = std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{100000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
    Preferences::SetText("data_0", Town(2));
    {
        Errors errors;
        CHECK_FALSE(Preferences::Flush());
        CHECK(errors.lines.size() == 1);
    }
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);

    CHECK(Preferences::GetText("data_0") == Town(2));
    SUBCASE("the game ends") {
        profile.Reopen();
        CHECK(Preferences::GetText("data_0") == Town(1));
    }
    SUBCASE("there is room again") {
        CHECK(Preferences::Flush());
        profile.Reopen();
        CHECK(Preferences::GetText("data_0") == Town(2));
    }
}

TEST_CASE("The next start doesn't read what a flush has failed to store") {
    TestProfile profile;
    Preferences::SetText("town", "old");
    CHECK(Preferences::Flush());
    Preferences::SetText("town", "new");
    areFoldersStored = false;
    {
        Errors errors;
        CHECK_FALSE(Preferences::Flush());
        CHECK(errors.lines.size() == 1);
    }
    areFoldersStored = true;
    profile.Reopen();
    CHECK(Preferences::GetText("town") == "old");
}

TEST_CASE("Nothing is left of what is deleted for good, also on a failing disk") {
    for (bool isFailing : {false, true}) {
        TestProfile profile;
        for (int save = 1; save <= 2; ++save) {
            Preferences::SetText("data_0", Town(save));
            CHECK(Preferences::Flush());
        }
        const std::string damaged = StoreFiles(profile.folder)[0] + ".damaged";
        std::ofstream(damaged) << Town(1);
        Errors errors;
        areFoldersStored = !isFailing;
        Preferences::DeleteForGood();
        areFoldersStored = true;
        CHECK(StoreFiles(profile.folder).empty());
        CHECK_FALSE(std::filesystem::exists(damaged));
    }
}

TEST_CASE("A game killed at any moment finds one whole flushed state") {
    TestProfile profile;
    std::string folder = profile.folder + "/killed";
    int last = 0;
    for (int run = 0; run < 40; ++run) {
        int ready[2];
        REQUIRE(pipe(ready) == 0);
        pid_t game = fork();
        if (game == 0) {
            if (!Preferences::Open(folder)) _exit(1);
            for (int save = Preferences::GetInteger("save") + 1;; ++save) {
                Preferences::SetInteger("save", save);
                Preferences::SetText("data_0", Town(save));
                if (save % 3 == 0) Preferences::SetText("data_1", Town(save));
                if (!Preferences::Flush()) _exit(1);
                if (write(ready[1], &save, sizeof save) < 0) _exit(1);
            }
        }
        close(ready[1]);
        int flushed = 0;
        REQUIRE(read(ready[0], &flushed, sizeof flushed) == sizeof flushed);
        usleep(useconds_t(run * 317));
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        while (read(ready[0], &flushed, sizeof flushed) == sizeof flushed) continue;
        close(ready[0]);

        Errors errors;
        REQUIRE(Preferences::Open(folder));
        int save = Preferences::GetInteger("save");
        CHECK(errors.lines.empty());
        CHECK(save >= flushed);
        CHECK(save <= flushed + 1);
        CHECK(save > last);
        CHECK(Preferences::GetText("data_0") == Town(save));
        CHECK(Preferences::GetText("data_1") == (save < 3 ? "" : Town(save - save % 3)));
        last = save;
        profile.Reopen();  // gives the folder free for the next run
    }
}

TEST_CASE("Two running games cannot share a profile") {
    TestProfile profile;
    pid_t second = fork();
    if (second == 0) {
        auto watch = Log::Watch([](LogType, std::string_view) {}, true);
        _exit(Preferences::Open(profile.folder) || Preferences::Flush() ? 1 : 0);
    }
    int status = 0;
    waitpid(second, &status, 0);
    CHECK(status == 0);
}

TEST_CASE("A game can be played where the folder knows no locks") {
    TestProfile profile;
    hasLocks = false;
    CHECK(Preferences::Open(profile.folder));
    hasLocks = true;
    Preferences::SetText("town", "kept");
    CHECK(Preferences::Flush());
}
