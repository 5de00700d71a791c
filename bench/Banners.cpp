// What it costs the game to receive a banner, against decoding it once.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>

#include "engine/scene/Frame.h"
#include "engine/view/VectorPicture.h"
#include "sdk/Scripts/Networking/FileLoader.h"
#include "tests/Jpeg.h"
#include "tests/TestProfile.h"
#include "tests/TestScene.h"
#include "tests/TestServer.h"

namespace {

// Milliseconds of this thread; what others do meanwhile holds up no frame.
template <class Work>
double Measure(Work work) {
    auto now = [] {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    const double start = now();
    work();
    return now() - start;
}

void Compare(const char* kind, const std::string& bytes) {
    TestProfile profile;
    TestScene world;
    TestServer server;
    server->Get("/banner", [&](const httplib::Request&, httplib::Response& response) {
        response.set_content(bytes, "application/octet-stream");
    });
    server.Start();
    FileLoader files("bench", world.scene->AddObject("Owner")->AddComponent<Component>(),
                     server.Address("/"));
    LoadedFile* file = files.getFile("", FileType::PICTURE);
    file->SetValue(FileParam::URL, "banner");

    double receiving = 1e9, decoding = 1e9;
    for (int i = 0; i < 20; ++i) {
        file->Clear();
        double cost = Measure([&] { files.UpdateFiles(); });
        while (file->width() == 0) {
            cost += Measure([] { Frame::Step(1 / 60.0f); });
            std::this_thread::sleep_for(std::chrono::milliseconds(16));
        }
        receiving = std::min(receiving, cost);
        decoding =
            std::min(decoding, Measure([&] {
                         Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
                     }));
    }
    std::printf("%s of 1024 x 600: receiving %.2f ms, decoding %.2f ms, %.2f times as long\n", kind,
                receiving, decoding, receiving / decoding);
}

}  // namespace

int main() {
    const Picture banner = VectorPicture::Load("tests/banners/sky_harbour.svg")->Draw(1024, 600);
    const std::vector<std::uint8_t> png = banner.EncodePng();
    Compare("PNG", {png.begin(), png.end()});
    Compare("JPEG", Jpeg(banner));
}
