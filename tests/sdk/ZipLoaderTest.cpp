#include <doctest/doctest.h>

#include <chrono>

#include "engine/base/LogWatch.h"
#include "engine/device/Archive.h"
#include "engine/device/Digest.h"
#include "engine/device/WebRequest.h"
#include "engine/scene/Frame.h"
#include "sdk/Scripts/Config/ServerConfig.h"
#include "sdk/Scripts/Networking/ServerDataTransfer.h"
#include "sdk/Scripts/User/zipLoader.h"
#include "tests/TestProfile.h"
#include "tests/TestScene.h"
#include "tests/TestServer.h"

namespace {

const TextMap town{{"en", "{\"e\":[1]}"}, {"_fix", "odd"}, {"it", "{\"город\":1}"}, {"ppl", ""}};

std::vector<std::string> Names(const std::string& archive, const std::string& password) {
    std::vector<std::string> names;
    for (const Archive::Entry& entry : Archive::Unpack(archive, password)) names.push_back(entry.name);
    return names;
}

struct Quiet {
    int errors = 0;
    std::shared_ptr<void> watch =
        Log::Watch([this](LogType type, std::string_view) { errors += type <= LogType::Error; }, true);
};

}  // namespace

TEST_CASE("A profile keeps its sections in order and its mark last") {
    std::string archive = zipLoader().getZip("42", town);
    CHECK(Names(archive, zipLoader::bp + "42~") == std::vector<std::string>{"en", "it", "ppl", "_fix"});

    zipLoader codec;
    CHECK(codec.LoadZip(archive, "42"));
    CHECK(codec.loaded ==
          TextMap{{"en", "{\"e\":[1]}"}, {"it", "{\"город\":1}"}, {"ppl", ""}, {"_fix", "fix"}});
    codec.loaded["zn"] = "{}";
    CHECK(Names(codec.getZip("42", codec.loaded), zipLoader::bp + "42~") ==
          std::vector<std::string>{"en", "it", "ppl", "zn", "_fix"});

    CHECK_THROWS(codec.LoadZip(archive, "43"));
    CHECK(codec.loaded.empty());
}

TEST_CASE("Sections named like text files count as sections") {
    std::string archive = Archive::Pack({{"en.txt", "old"}, {"en", "new"}}, zipLoader::bp + "42~");
    zipLoader codec;
    codec.LoadZip(archive, "42");
    CHECK(codec.loaded == TextMap{{"en", "new"}});
}

TEST_CASE("A stored profile is read for its user only, with or without padding") {
    TestProfile profile;
    ServerDataTransfer::SaveDataOnPref("42", town, "data_0");
    CHECK(ServerDataTransfer::getDataFromPref("42", "data_0"));
    CHECK(ServerDataTransfer::getCachedString("42", "en") == "{\"e\":[1]}");
    CHECK(ServerDataTransfer::getCachedString("43", "en") == "");
    CHECK(ServerDataTransfer::GetCachedString("43") == nullptr);

    std::string stored = Preferences::GetText("data_0");
    Preferences::SetText("data_0", stored.substr(0, stored.find('=')));
    CHECK(ServerDataTransfer::getDataFromPref("42", "data_0"));

    {
        Quiet log;
        CHECK_FALSE(ServerDataTransfer::getDataFromPref("43", "data_0"));
        Preferences::SetText("data_1", "no archive");
        CHECK_FALSE(ServerDataTransfer::getDataFromPref("42", "data_1"));
        CHECK(log.errors == 2);
    }
    CHECK(ServerDataTransfer::lastUID == "42");

    Preferences::SetText("data_0", "");
    CHECK_FALSE(ServerDataTransfer::getDataFromPref("42", "data_0"));
    CHECK(ServerDataTransfer::lastUID == "");
    CHECK_FALSE(ServerDataTransfer::getDataFromPref("42", "data_2"));
}

TEST_CASE("Transfers with the game server") {
    struct Host : Component {};
    TestScene world;
    Host* host = world.scene->AddObject("host")->AddComponent<Host>();

    std::string reply;
    std::string received;
    int wait = 0;
    TestServer server;
    server->Post("/", [&](const httplib::Request& request, httplib::Response& response) {
        std::this_thread::sleep_for(std::chrono::milliseconds(wait));
        received = request.get_param_value("mode") + request.get_param_value("userID");
        if (request.has_file("file")) received = request.get_file_value("file").content;
        response.set_content(reply, "application/octet-stream");
    });
    server.Start();
    auto codec = std::make_shared<zipLoader>();
    codec->loaded["old"] = "old";
    auto run = [&](RoutineHandle transfer, float step) {
        auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (transfer.IsRunning() && std::chrono::steady_clock::now() < limit) {
            Frame::Step(step);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        CHECK_FALSE(transfer.IsRunning());
    };

    SUBCASE("a download") {
        struct {
            std::string reply;
            int wait;
            bool doneNorm;
            std::size_t count;
        } cases[] = {{codec->getZip("42", town), 0, true, 4},
                     {"-", 0, true, 0},
                     {"+", 0, false, 0},
                     {"<html>", 0, false, 0},
                     {codec->getZip("43", town), 0, false, 0},
                     {codec->getZip("42", town), 300, false, 0}};
        for (const auto& expected : cases) {
            CAPTURE(expected.reply.size());
            reply = expected.reply;
            wait = expected.wait;
            Quiet log;
            run(StartRoutine(host, codec->Load(server.Address("/"), "42")), wait > 0 ? 1 : 0.001f);
            CHECK(codec->doneNorm == expected.doneNorm);
            CHECK(codec->loaded.size() == expected.count);
        }
        CHECK(received == "FILE42");
    }
    SUBCASE("an upload") {
        run(StartRoutine(host,
                         codec->save(server.Address("/"), "42", town, {{StoreParamName::userID, "42"}})),
            0.001f);
        CHECK(codec->doneNorm);
        zipLoader other;
        CHECK(other.LoadZip(received, "42"));
        CHECK(other.loaded.size() == 4);
    }
    SUBCASE("an upload that fails") {
        Quiet log;
        run(StartRoutine(host, codec->save(server.Address("/no"), "42", town, {})), 0.001f);
        CHECK_FALSE(codec->doneNorm);
    }
}

TEST_CASE("Requests are signed in the order of the parameters' numbers") {
    MessageArgs params{{StoreParamName::Level, "7"}, {StoreParamName::userID, "42"}};
    WebForm form = ServerDataTransfer::makeRequest(ServerModeName::CLOUD, params);
    std::vector<std::pair<std::string, std::string>> expected{
        {"Level", "7"},
        {"userID", "42"},
        {"mode", "CLOUD"},
        {"code", Digest::Md5("CLOUD427ServerDataTransfers" + ServerConfig::Sole())}};
    CHECK(form.fields == expected);
}
