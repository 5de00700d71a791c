/*
 * Runs the Statistics component against a local HTTP server that plays both halves of the
 * exchange: one path hands out the address for reports, the other takes the entries and replies.
 * The handlers run on the server's threads, so the entries are kept under a lock, while the test
 * thread steps frames until the expected number has come. Settings that point to this server have
 * to be open before the component is added, so the fixture's constructor sees to that.
 */
#include "sdk/Scripts/Plugins/Statistics.h"

#include <doctest/doctest.h>

#include <atomic>
#include <fstream>
#include <mutex>

#include "engine/device/BuildSettings.h"
#include "engine/device/DeviceInfo.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"
#include "tests/TestServer.h"

namespace {

// Takes log entries like the real server.
struct LogServer : TestProfile, TestGame {
    LogServer() {
        server->Post("/syslog/index5.php",
                     [this](const httplib::Request& request, httplib::Response& answer) {
                         CHECK(request.get_param_value("bundle") == "com.zelmik.tovrana");
                         answer.set_content(address, "text/plain");
                     });
        server->Post("/take", [this](const httplib::Request& request, httplib::Response& answer) {
            {
                // The lock is let go before the loop below, or Count() would block the test for as
                // long as the server is silent. The entry is stored by then, so a request still
                // without its answer counts too.
                std::lock_guard guard(lock);
                entries.push_back(request.get_param_value("data"));
                answer.set_content(reply, "text/plain");
            }
            while (isSilent) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        });
        server.Start();
        address = server.Address("/take") + "\n1";
        std::ifstream settings("content/settings.txt");
        // The temporary stream closes at the end of this statement, so the copy is complete before
        // BuildSettings reads it.
        std::ofstream(folder + "/settings.txt")
            << settings.rdbuf() << "\nlog.address = " << server.Address("");
        BuildSettings::Open(folder + "/settings.txt");
    }
    // BuildSettings outlives the fixture, so the usual settings are opened again for later tests.
    ~LogServer() { BuildSettings::Open("content/settings.txt"); }

    void Open() {
        Scenes::Active()->AddObject("Statistics")->AddComponent<Statistics>();
        Statistics::OnFirstWave = [this](bool isRunning) { waves += isRunning ? "on " : "off "; };
    }
    std::size_t Count() {
        std::lock_guard guard(lock);
        return entries.size();
    }
    // Frames until so many entries have come, or for a while.
    void WaitFor(std::size_t count) {
        Until([&] { return Count() >= count; });
        CHECK(Count() == count);
    }

    TestServer server;
    std::string address, reply = "ok", waves;
    std::atomic<bool> isSilent{false};
    std::mutex lock;
    std::vector<std::string> entries;
};

}  // namespace

TEST_CASE_FIXTURE(LogServer, "Errors are reported, also those from before the server answered") {
    ExpectError("");
    Open();
    // Of these 300 errors 255 arrive. The first is among them, so the surplus isn't taken from the
    // oldest end.
    for (int i = 0; i < 300; ++i) Log::Error("early " + std::to_string(i));
    WaitFor(255);
    CHECK(waves == "on ");
    CHECK(std::ranges::count(entries, "level: Error\r\nMessage: early 0\r\nTrace: \r\n") == 1);

    // Whose account it is stays here.
    Log::Error("Can't write " + folder + "/files/x: see " + std::getenv("HOME") + "/x");
    WaitFor(256);
    CHECK(entries.back() == "level: Error\r\nMessage: Can't write ~/files/x: see ~/x\r\nTrace: \r\n");

    // None of these three is sent: an error about the sending itself would otherwise breed the
    // next report. The exception from another thread does arrive and makes 257.
    Log::Warning("a warning");
    Log::Error("Error while sending log to nobody");
    Log::Error("no answer from " + server.Address("/take"));
    std::thread([] { Log::Exception("late"); }).join();
    WaitFor(257);
    Frames(30);
    CHECK(entries.back() == "level: Exception\r\nMessage: late\r\nTrace: \r\n");

    // Any entry may be answered with this instead of "ok": it still counts as the 258th, then the
    // reports go off and later errors stay here.
    reply = "Stop it";
    Log::Error("the last one");
    WaitFor(258);
    CHECK(Until([&] { return waves == "on off "; }));
    Log::Error("nobody listens");
    Frames(60);
    CHECK(Count() == 258);
}

TEST_CASE_FIXTURE(LogServer, "While the server is silent, a new error opens no new connection") {
    ExpectError("the same in each frame");
    Open();
    CHECK(Until([&] { return waves == "on "; }));
    isSilent = true;
    // The first error holds the one connection; the other 39 wait for its answer and then make up
    // the 40.
    for (int i = 0; i < 40; ++i) {
        Log::Error("the same in each frame");
        Frames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    CHECK(Until([&] { return Count() > 0; }));
    CHECK(Count() == 1);
    isSilent = false;
    WaitFor(40);
}

TEST_CASE_FIXTURE(LogServer, "Only a usable address turns the reports on") {
    for (const char* answer : {"", "ftp://x\n1", "http://x\n1", "http://x\nno number", "http://x"}) {
        CAPTURE(answer);
        address = answer;
        waves.clear();
        Log::SetFilter(LogType::Log);
        Open();
        CHECK(Until([&] { return !waves.empty(); }));
        CHECK(waves == "off ");
        // The next round needs a new component, which asks the server again.
        DestroyNow(Scenes::Find("Statistics"));
    }
}
