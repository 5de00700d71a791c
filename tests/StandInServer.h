#pragma once

#include <ctime>
#include <fstream>
#include <map>
#include <mutex>
#include <vector>

#include "engine/base/Numbers.h"
#include "engine/device/BuildSettings.h"
#include "engine/device/Digest.h"
#include "engine/view/VectorPicture.h"
#include "sdk/Scripts/Config/ServerConfig.h"
#include "sdk/Scripts/Networking/MessageArgs.h"
#include "tests/TestServer.h"

// Stands in for all servers of the game: it keeps towns, hands out banners and takes reports. Requests come
// on threads of their own, so look at what it holds through Read and Change.
class StandInServer : public TestServer {
public:
    // The archive is the uploaded file as it came, the time is this server's clock in seconds when
    // it was saved, and the level stays the text that was sent.
    struct Town {
        std::string archive;
        std::int64_t time = 0;
        std::string level;
    };
    struct Content {
        // By the ids of their users.
        std::map<std::string, Town> towns;
        // What the banners' server answers; three games at first.
        std::string table;
        // By their paths.
        std::map<std::string, std::string> pictures;
        // The events that the banners' server was told, one text for each report.
        std::vector<std::string> events;
        // The "data" field of each entry, in the order in which they came.
        std::vector<std::string> log;
        // Requests with a wrong signature.
        int forged = 0;
    };

    // AddGames comes first because it needs the bound port for its links, and nothing may ask for
    // the table before it is filled.
    explicit StandInServer(int port = 0) : TestServer(std::make_unique<httplib::Server>(), port) {
        AddGames();
        Answer("/yoj/profiles/", &StandInServer::KeepTown);
        Answer("/content/.+/index4\\.php", &StandInServer::TellGames);
        Answer("/syslog/index5\\.php", &StandInServer::OpenLog);
        Answer("/syslog/take", &StandInServer::TakeEntry);
        (*this)->Get("/pictures/.+", [this](const httplib::Request& request, httplib::Response& response) {
            std::lock_guard guard(lock);
            auto picture = content.pictures.find(request.path);
            response.status = picture == content.pictures.end() ? 404 : 200;
            if (response.status == 200) response.set_content(picture->second, "image/png");
        });
        // Last, so that no request meets a handler that is still being set or a half-filled table.
        Start();
    }
    ~StandInServer() {
        // The thread must have ended before content and lock are destroyed. The base class stops
        // too, but only after the members of this class are gone.
        Stop();
        // Otherwise the next test would keep the address of a server that no longer listens.
        if (isConnected) BuildSettings::Open("content/settings.txt");
    }

    // Gives a copy made under the lock, so the caller may look at it while requests go on:
    // Read(&Content::forged) gives the count at that moment.
    template <class T>
    T Read(T Content::*part) {
        std::lock_guard guard(lock);
        return content.*part;
    }
    // The call gets the content itself, under the lock. It must not use Read or Change, since this
    // mutex can't be locked twice by one thread.
    template <class Call>
    void Change(Call call) {
        std::lock_guard guard(lock);
        call(content);
    }

    // The lines of content/settings.txt that lead here.
    std::string Settings() const {
        return "server.address = " + Address("/yoj/") + "\nbanners.address = " + Address("/content/") +
               "\nlog.address = " + Address("") + "\n";
    }
    // The game of this test talks to it, until the server goes.
    void Connect(const std::string& folder) {
        // The game's usual settings, then the lines that lead here. The stream is a temporary, so
        // the file is written out and closed before it is opened below.
        std::ofstream(folder + "/settings.txt") << std::ifstream("content/settings.txt").rdbuf() << "\n"
                                                << Settings();
        isConnected = BuildSettings::Open(folder + "/settings.txt");
    }

private:
    using Handler = std::string (StandInServer::*)(const httplib::Request& request);

    // Handlers run with the lock held: they use content directly, and must not call Read or
    // Change. The path is a regular expression that has to match the whole path of a request.
    void Answer(const std::string& path, Handler handler) {
        (*this)->Post(path, [this, handler](const httplib::Request& request, httplib::Response& response) {
            std::lock_guard guard(lock);
            response.set_content((this->*handler)(request), "application/octet-stream");
        });
    }
    // Forms with a file hold all fields as files.
    static std::string Field(const httplib::Request& request, const std::string& name) {
        // A field that is missing altogether counts as an empty text.
        return request.has_file(name) ? request.get_file_value(name).content : request.get_param_value(name);
    }

    // Checks the signature, carries out SAVE or DROP, and then looks the user up once for all
    // modes. So a saved town is found and answered with "+", while after DROP nothing is found and
    // the answer is "-", as for an unknown user.
    std::string KeepTown(const httplib::Request& request) {
        const std::string mode = Field(request, "mode");
        // The signed text is the mode, then the values of the fields in the order of
        // StoreParamName's members, without anything between them. Another order gives another
        // digest.
        std::string text = mode;
        for (const EnumMember& parameter : enumMembers<StoreParamName>)
            text += Field(request, std::string(parameter.name));
        if (Field(request, "code") != Digest::Md5(text + "ServerDataTransfers" + salt)) {
            // A forged request changes nothing but this count.
            ++content.forged;
            return "-";
        }
        const std::string user = Field(request, "userID");
        if (mode == "SAVE")
            content.towns[user] = {Field(request, "file"), std::time(nullptr), Field(request, "Level")};
        if (mode == "DROP") content.towns.erase(user);
        auto town = content.towns.find(user);
        if (town == content.towns.end()) return "-";
        if (mode == "FILE") return town->second.archive;
        if (mode == "PROFILE") return Address("/yoj/profiles/" + user);
        if (mode != "CLOUD") return "+";
        // For CLOUD: the time now, the time of saving and the level. A town of level 7 that was
        // saved a minute ago gives "1700000060:1700000000:7".
        return std::to_string(std::time(nullptr)) + ":" + std::to_string(town->second.time) + ":" +
               town->second.level;
    }

    std::string TellGames(const httplib::Request& request) {
        // A request without an event adds an empty text, so the size tells how often the table was
        // asked for.
        content.events.push_back(Field(request, "event"));
        return content.table;
    }
    // The first line is the address that takes the entries.
    std::string OpenLog(const httplib::Request&) { return Address("/syslog/take") + "\n1"; }
    std::string TakeEntry(const httplib::Request& request) {
        content.log.push_back(Field(request, "data"));
        return "+";
    }

    void AddGames() {
        // Columns are parted by tabs; the rows below must keep to this order.
        content.table = "link\tart\ttime\tchecksum\tname\tperc\ticon\n";
        for (auto [file, name] : {std::pair("sky_harbour", "Sky Harbour"),
                                  {"honey_hill", "Honey Hill"},
                                  {"deep_lake", "Deep Lake"}}) {
            const std::string path = std::string("/pictures/") + file;
            // The path is relative, so the tests have to run from the folder that holds "tests".
            auto drawing = VectorPicture::Load(std::string("tests/banners/") + file + ".svg");
            const Picture banner = drawing->Draw(1024, 600);
            // The key is the path of the link in the table, because the pictures' handler looks
            // them up by the path of the request.
            content.pictures[path + "/banner.png"] = Png(banner);
            // The icon is a part of the same drawing, scaled down to 160 by 160.
            content.pictures[path + "/icon.png"] = Png(banner.Cut(300, 80, 440, 440).Resized(160, 160));
            content.table += std::string("https://localhost/store?id=com.example.") + file + "\t" +
                             Address(path + "/banner.png") + "\t0\t" + file + "_1\t" + name + "\t10\t" +
                             Address(path + "/icon.png") + "\n";
        }
    }
    static std::string Png(const Picture& picture) {
        // It has a name so that both iterators below belong to the same vector.
        const std::vector<std::uint8_t> bytes = picture.EncodePng();
        return {bytes.begin(), bytes.end()};
    }

    // Guards content, which the test and the server's threads share.
    std::mutex lock;
    Content content;
    // Requests may still come while the game's settings are read anew.
    const std::string salt = ServerConfig::Sole();
    // Whether the destructor has to open the usual settings again.
    bool isConnected = false;
};
