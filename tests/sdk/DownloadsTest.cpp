/*
 * Runs a file loader against a local web server whose answers and request counts the tests
 * control. Each test puts content under a path, adds files to the loader, starts an update and
 * lets frames pass until the result shows. The helpers at the top build pictures whose headers
 * disagree with their content, which the loader must refuse without giving up on the address.
 * Other cases cover file names, the list format, the copies on disk and the pauses between
 * attempts.
 */
#include <doctest/doctest.h>

#include <filesystem>
#include <map>
#include <mutex>

#include "engine/device/DataFolder.h"
#include "engine/view/Picture.h"
#include "engine/view/Texture.h"
#include "sdk/Scripts/Networking/FileLoader.h"
#include "tests/Jpeg.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"
#include "tests/TestServer.h"

namespace {

Picture Plain(int width, int height) {
    return {width, height, {200, 100, 0, 255}};
}

std::string Png(int width, int height) {
    const std::vector<std::uint8_t> bytes = Plain(width, height).EncodePng();
    return {bytes.begin(), bytes.end()};
}

// A PNG that promises more pixels than it has.
std::string Bomb() {
    std::string bytes = Png(8, 8);
    // Width and height follow the 8 bytes of signature, 4 of chunk length and 4 of chunk type, so
    // they start at byte 16. Both become 0x7530, which is 30000, while the pixel data is still
    // that of 8 by 8.
    bytes.replace(16, 8, std::string("\0\0\x75\x30\0\0\x75\x30", 8));
    return bytes;
}

// Taller than is accepted, but the size is looked for where a small one stands. A decoder finds the other.
std::string HiddenPng() {
    const std::string small("\0\0\0\x08\0\0\0\x08", 8), bytes = Png(8, 4100);
    // The signature, length and type of the extra chunk take 16 bytes, so its content, 8 and 8,
    // lies exactly where the header's size normally does. The small first letter of its type marks
    // it as one that decoders may skip. The real header, with height 4100, comes after it.
    return bytes.substr(0, 8) + std::string("\0\0\0\x08teSt", 8) + small + "crc " + bytes.substr(8);
}
std::string HiddenJpeg() {
    std::string comment(65533, ' ');
    // FF D0 is a marker without a length. A reader that expects one takes the next bytes, FF E0,
    // as 65504 and lands at byte 65508 of the file. That is 8 bytes of start plus 65500, where
    // this false frame header says 8 by 8. Read properly, FF E0 opens a segment of 65535 bytes,
    // its two length bytes included, and the false header is just part of its content.
    comment.replace(65500, 9, std::string("\xff\xc0\0\x11\x08\0\x08\0\x08", 9));
    return "\xff\xd8\xff\xd0\xff\xe0\xff\xff" + comment + Jpeg(Plain(8, 4100)).substr(2);
}
std::string HiddenDrawing() {
    // The start reads as a JPEG frame header of 0x0808, or 2056, in both directions, but what
    // follows is SVG text.
    return "\xff\xd8\xff\xc0\x11\x11\x08\x08\x08\x08\x08"
           R"(<svg width="64" height="64"><path d="M0 0h9v9z"/></svg>)";
}

std::string EndlessJpeg() {
    std::string bytes = Jpeg(Plain(16, 16));
    // The piece from the scan marker up to the two closing bytes is inserted 1000 times before
    // those bytes. The picture stays 16 by 16 but has 1001 scans to decode.
    const std::size_t pass = bytes.find("\xff\xda"), end = bytes.size() - 2;
    for (int i = 0; i < 1000; ++i) bytes.insert(end, bytes, pass, end - pass);
    return bytes;
}

struct Downloads : TestProfile, TestGame {
    Downloads() {
        server->Get("/.*", [this](const httplib::Request& request, httplib::Response& answer) {
            std::lock_guard guard(lock);
            // Counted before the content is looked up, so requests that end in 404 are counted as
            // well.
            ++requests[request.path];
            auto content = contents.find(request.path);
            if (content == contents.end()) {
                answer.status = 404;
            } else {
                answer.set_content(content->second, "application/octet-stream");
            }
        });
        server.Start();
        owner = Scenes::Active()->AddObject("Owner")->AddComponent<Component>();
        // The server's root is the loader's base address, so a relative url such as "x.png" is
        // asked for as "/x.png".
        set = std::make_unique<FileLoader>("set", owner, server.Address("/"));
    }

    LoadedFile* Add(const std::string& name, FileType type, const std::string& url) {
        LoadedFile* file = set->getFile(name, type);
        file->SetValue(FileParam::DESCR, name);
        file->SetValue(FileParam::URL, url);
        return file;
    }
    void Put(const std::string& path, std::string content) {
        std::lock_guard guard(lock);
        contents[path] = std::move(content);
    }
    int Requests(const std::string& path) {
        std::lock_guard guard(lock);
        return requests[path];
    }

    // The server handles requests on threads of its own, so both maps are used under this lock.
    // Members are destroyed from the last to the first: the loader goes before the server, and the
    // server before the maps and the lock that its handler uses.
    std::mutex lock;
    std::map<std::string, std::string> contents;
    std::map<std::string, int> requests;
    TestServer server;
    Component* owner;
    std::unique_ptr<FileLoader> set;
};

}  // namespace

TEST_CASE_FIXTURE(Downloads, "A file keeps its name, in a folder of its address") {
    struct {
        FileType type;
        const char* url;
        const char* name;
    } cases[] = {{FileType::ICON, "http://a/pic.big.png", "pic.png"},
                 {FileType::PICTURE, "art/farm.jpg", "farm.png"},
                 {FileType::TEXT, "http://a/list", "list.txt"},
                 {FileType::PICTURE, "http://a/..", ".png"},
                 {FileType::SETTINGS, "", ".txt"}};
    // The name is the last part of the address up to its first dot, and the ending comes from the
    // type: "pic.big.png" becomes "pic.png", and a picture's "jpg" becomes "png". Nothing is left
    // of ".." or an empty address but the ending.
    for (const auto& [type, url, name] : cases) CHECK(Add(url, type, url)->fileName() == name);
    LoadedFile* one = Add("one", FileType::PICTURE, "http://a/farm.png");
    CHECK(one->fullPath() != Add("two", FileType::PICTURE, "http://b/farm.png")->fullPath());
    CHECK(one->fullPath().starts_with(DataFolder::Path() + "/Loaded/set/"));
}

TEST_CASE_FIXTURE(Downloads, "Lists are read in both their forms") {
    set->Deserialize(
        R"([{"t":2,"u":"http://a/b.png","l":"old","p7":"new","p1":"x"},5,{"n":"N","p4":"4","w":7}])");
    // The bare 5 isn't an object and is skipped. Short keys and numbered ones are mixed here: "t"
    // is p4, "u" is p6, "l" is p7 and "w" is p2. Where both forms are given, as with "l" and "p7",
    // the numbered one wins. Writing uses the numbered form, with "0" for a missing weight.
    REQUIRE(set->files.size() == 2);
    CHECK(set->files[0]->type() == FileType::PICTURE);
    CHECK(set->files[0]->link() == "new");
    CHECK(set->files[0]->GetIntValue(FileParam::WEIGHT) == 0);
    CHECK(set->Serialize() == R"([{"p1":"x","p2":"0","p3":"0","p4":"2","p6":"http://a/b.png","p7":"new"},)"
                              R"({"n":"N","p2":"7","p3":"0","p4":"4"}])");
}

TEST_CASE_FIXTURE(Downloads, "Pictures and texts are fetched once and kept") {
    Put("/a/farm.png", Png(64, 32));
    // 300 characters are more than common file systems allow in one file name, so this one can't
    // be used whole on disk.
    const std::string signedAddress = "/b/" + std::string(300, 'x');
    Put(signedAddress, Jpeg(Plain(48, 48)));
    Put("/news", "Fresh bread");
    LoadedFile* banner = Add("banner", FileType::PICTURE, "a/farm.png");
    LoadedFile* icon = Add("icon", FileType::ICON, server.Address(signedAddress));
    LoadedFile* text = Add("news", FileType::TEXT, "news");
    std::string rounds;
    set->UpdateFiles([&](bool isComplete) { rounds += isComplete ? "complete " : "more "; });
    CHECK(Until([&] { return rounds == "more complete "; }));
    std::shared_ptr<Texture> shown = banner->asTexture();
    CHECK(shown->Size() == Vector2(64, 32));
    CHECK(shown == banner->asTexture());
    // This gives up the last outside reference. The texture must go with it, which shows that the
    // loader shares a texture while it is in use but doesn't keep it alive.
    std::weak_ptr<Texture> unseen = std::exchange(shown, nullptr);
    CHECK(unseen.expired());
    CHECK(DataFolder::Read(banner->fullPath()) == Png(64, 32));
    CHECK(icon->height() == 48);
    CHECK(text->asString() == "Fresh bread");

    // What the next start finds.
    const std::string list = set->Serialize();
    // A new loader of the same name with the same list must find the files on disk, so the request
    // count stays at 1.
    set = std::make_unique<FileLoader>("set", owner, server.Address("/"));
    set->Deserialize(list);
    set->UpdateFiles();
    Frames(10);
    CHECK(Requests("/a/farm.png") == 1);
    CHECK(set->getFile("icon", FileType::ICON)->asTexture()->Size() == Vector2(48, 48));

    // The mark is taken from all files and given back to one. The deletion must then remove the
    // other two from the list and from the disk.
    set->Actualize(false);
    set->getFile("news", FileType::TEXT)->fileActual = true;
    set->DelNonActual();
    CHECK(set->files.size() == 1);
    int left = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(DataFolder::Path()))
        left += file.is_regular_file();
    CHECK(left == 1);
}

TEST_CASE_FIXTURE(Downloads, "What is no use is asked for again after a pause") {
    std::string good = Png(16, 16), answer;
    // The whole test runs once for each subcase, with a new fixture. Nothing is put here, so the
    // server answers 404.
    SUBCASE("an error") {}
    SUBCASE("an empty answer") {
        Put("/x.png", "");
    }
    SUBCASE("a page in place of a picture") {
        Put("/x.png", "<html>");
    }
    SUBCASE("half a picture") {
        Put("/x.png", good.substr(0, good.size() / 2));
    }
    SUBCASE("a picture too large to unpack") {
        Put("/x.png", Bomb());
    }
    SUBCASE("a PNG that hides its size") {
        Put("/x.png", HiddenPng());
    }
    SUBCASE("a JPEG that hides its size") {
        Put("/x.png", HiddenJpeg());
    }
    SUBCASE("a JPEG that is painted a thousand times") {
        Put("/x.png", EndlessJpeg());
    }
    SUBCASE("a drawing that begins like a JPEG") {
        Put("/x.png", HiddenDrawing());
    }
    LoadedFile* file = Add("x", FileType::PICTURE, "x.png");
    set->UpdateFiles();
    CHECK(Until([&] { return Requests("/x.png") == 1; }));
    // Each new list asks again.
    for (int i = 0; i < 4; ++i) {
        set->UpdateFiles();
        Frames(60);
        // The server works in real time, apart from the game's frames. The sleep leaves a request
        // sent too early time to arrive and be counted.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    CHECK(Requests("/x.png") == 1);
    CHECK_FALSE(file->loaded());
    Put("/x.png", good);
    CHECK(Until([&] { return file->loaded(); }));
    CHECK(Requests("/x.png") == 2);
}

TEST_CASE_FIXTURE(Downloads, "What stays of no use is asked for less and less often") {
    Add("x", FileType::PICTURE, "x.png");
    set->UpdateFiles();
    int seconds = 0;
    // The condition counts its own calls and ends the wait at the 600th. Three to seven requests
    // in that span mean that attempts go on, but far apart.
    Until([&] { return ++seconds == 600; }, 1);
    CHECK(Requests("/x.png") > 2);
    CHECK(Requests("/x.png") <= 7);
}

TEST_CASE_FIXTURE(Downloads,
                  "A picture that is replaced while it is on its way isn't taken for the new one") {
    Put("/x.png", Png(16, 16));
    LoadedFile* file = Add("x", FileType::PICTURE, "x.png");
    set->UpdateFiles();
    // The handler counts and answers under one lock, so once the count reads 1, the 16 wide
    // picture has already been chosen as the answer. What is put next can't reach that first
    // request, and the 32 wide picture needs a second one.
    CHECK(Until([&] { return Requests("/x.png") == 1; }));
    file->SetValue(FileParam::CHECK, "2");
    Put("/x.png", Png(32, 32));
    CHECK(Until([&] { return file->asTexture() && file->asTexture()->Width() == 32; }));
}
