#include "engine/view/Painter.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <chrono>
#include <fstream>

#include "engine/base/LogWatch.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"
#include "engine/view/VectorPicture.h"
#include "tests/TestProfile.h"

namespace {

const Pixel white{255, 255, 255, 255}, black{0, 0, 0, 255}, red{255, 0, 0, 255};

// One frame of 64 by 64 pixels on white.
template <class Draw>
Picture Paint(Draw draw) {
    Screen screen("Test", 64, 64, false);
    Painter painter(screen);
    painter.BeginFrame(Color::White());
    draw(painter);
    painter.EndFrame();
    return screen.Read();
}

}  // namespace

TEST_CASE("A soft edge has no dark fringe") {
    Picture dot(4, 4);
    dot.At(1, 1) = dot.At(2, 1) = dot.At(1, 2) = dot.At(2, 2) = white;
    Picture seen = Paint([&](Painter& painter) {
        painter.Rectangle(Texture::Make(dot), {0, 0, 64, 64}, Color::White());
    });
    for (const Pixel& pixel : seen.Pixels()) REQUIRE(pixel == white);
}

TEST_CASE("A texture repeats beyond its edges") {
    Picture halves(16, 16, black);
    halves.Paste(Picture(8, 16, red), 8, 0);
    Picture seen = Paint([&](Painter& painter) {
        painter.Rectangle(Texture::Make(halves), {0, 0, 64, 16}, Color::White(), {-1, 0, 4, 1});
    });
    for (int x : {4, 20, 36, 52}) {
        CHECK(seen.At(x, 8) == black);
        CHECK(seen.At(x + 8, 8) == red);
    }
    CHECK(seen.At(4, 20) == white);
}

TEST_CASE("Pictures that share a page keep their colours to themselves") {
    auto texture = [](const Pixel& color) { return Texture::Make(Picture(7, 5, color)); };
    std::shared_ptr<Texture> left = texture(black), middle = texture(red), right = texture(black);
    for (float scale : {0.3f, 1.0f, 1.7f, 6.0f}) {
        for (float shift : {0.0f, 0.25f, 0.5f}) {
            Picture seen = Paint([&](Painter& painter) {
                for (const auto& neighbour : {left, middle, right})
                    painter.Rectangle(neighbour, {-50, 0, 7, 5}, Color::White());
                painter.Rectangle(nullptr, {0, 60, 64, 4}, Color::Red(), {-1, -1, 3, 3});
                Vector2 corner(10 + shift, 20 + shift), side(7 * scale, 2 * scale), down(-scale, 5 * scale);
                painter.Quad(middle, {corner, corner + side, corner + side + down, corner + down},
                             Color::White());
            });
            for (const Pixel& pixel : seen.Pixels()) REQUIRE((pixel == red || pixel == white));
            CHECK(std::ranges::count(seen.Pixels(), red) > 4 * 64);
        }
    }
}

TEST_CASE("A large picture is drawn whole, however large it is shown") {
    Picture halves(1900, 900, red);
    halves.Paste(Picture(1900, 450, black), 0, 0);
    std::shared_ptr<Texture> large = Texture::Make(halves);
    for (float size : {700.0f, 1000.0f, 5000.0f}) {
        for (float slope : {0.0f, 1.0f}) {
            Picture seen = Paint([&](Painter& painter) {
                float left = -size / 2, right = left + size, top = 32 - size / 2, bottom = top + size;
                painter.Quad(large, {{left, top}, {right, top - slope}, {right, bottom}, {left, bottom}},
                             Color::Red());
            });
            for (int x = 0; x < 64; ++x) {
                REQUIRE(seen.At(x, 15) == black);
                REQUIRE(seen.At(x, 48) == red);
            }
        }
    }
}

TEST_CASE("A drawing is made in another size when that lasts; until then the old one is shown") {
    TestProfile profile;
    std::string file = profile.folder + "/dot.svg";
    std::ofstream(file) << R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8">)"
                        << R"(<circle cx="4" cy="4" r="3" fill="#f00"/></svg>)";
    std::shared_ptr<Texture> dot = Texture::Load(file);
    auto frame = [&](Screen& screen, Painter& painter, float size) {
        painter.BeginFrame(Color::White());
        painter.Rectangle(dot, {0, 0, size, size}, Color::White());
        painter.EndFrame();
        return screen.Read();
    };
    Screen screen("Test", 64, 64, false);
    Painter whole(screen, false), lagging(screen, true);
    auto isSharp = [&](float size) {
        return std::ranges::equal(frame(screen, lagging, size).Pixels(), frame(screen, whole, size).Pixels());
    };
    auto becomesSharp = [&](float size) {
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!isSharp(size) && std::chrono::steady_clock::now() < end) continue;
        return isSharp(size);
    };
    frame(screen, lagging, 8);
    for (int zoom = 0; zoom < 2; ++zoom) {
        CHECK(frame(screen, lagging, 64).At(32, 32) == red);
        for (int i = 0; i < 20; ++i) frame(screen, lagging, 8);
    }
    CHECK(becomesSharp(32));
    CHECK_FALSE(isSharp(64));
    CHECK(becomesSharp(64));
    Texture::Unload(file);
}

TEST_CASE("What grows from nothing has its shape at once") {
    TestProfile profile;
    std::string file = profile.folder + "/disc.svg";
    std::ofstream(file) << R"(<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64">)"
                        << R"(<circle cx="32" cy="32" r="28" fill="#f00"/></svg>)";
    std::shared_ptr<Texture> disc = Texture::Load(file);
    Screen screen("Test", 64, 64, false);
    Painter lagging(screen, true);
    for (float size : {1.0f, 64.0f}) {
        lagging.BeginFrame(Color::White());
        lagging.Rectangle(disc, {0, 0, size, size}, Color::White());
        lagging.EndFrame();
    }
    CHECK(screen.Read().At(32, 32) == red);
    CHECK(screen.Read().At(4, 4) == white);
    Texture::Unload(file);
}

TEST_CASE("A drawing that can't be drawn says why") {
    TestProfile profile;
    std::string file = profile.folder + "/dot.svg";
    std::ofstream(file) << R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8">)"
                        << R"(<use xlink:href="#dot"/></svg>)";
    std::string told;
    auto watch = Log::Watch([&](LogType, std::string_view line) { told = line; }, true);
    auto drawing = VectorPicture::Load(file);
    REQUIRE(drawing);
    drawing->Draw(8, 8);
    CHECK(told.starts_with("Can't draw the picture " + file));
}

TEST_CASE("An inner clip never widens the outer one") {
    Picture seen = Paint([&](Painter& painter) {
        painter.PushClip({16, 16, 16, 16});
        painter.PushClip({0, 0, 24, 64});
        painter.Rectangle(nullptr, {0, 0, 64, 64}, Color::Red());
        painter.PopClip();
        painter.PopClip();
        painter.Rectangle(nullptr, {60, 60, 4, 4}, Color::Black());
    });
    CHECK(seen.At(20, 20) == red);
    CHECK(seen.At(28, 20) == white);
    CHECK(seen.At(8, 20) == white);
    CHECK(seen.At(62, 62) == black);
}

TEST_CASE("Light adds up, a multiplied colour darkens") {
    Picture seen = Paint([&](Painter& painter) {
        painter.Rectangle(nullptr, {0, 0, 64, 64}, Color::Blue());
        painter.Rectangle(nullptr, {0, 0, 32, 64}, Color::Red(), {0, 0, 1, 1}, BlendMode::Additive);
        painter.Rectangle(nullptr, {32, 0, 32, 64}, Color::Red(), {0, 0, 1, 1}, BlendMode::Multiply);
    });
    CHECK(seen.At(8, 8) == Pixel{255, 0, 255, 255});
    CHECK(seen.At(40, 8) == black);
}

TEST_CASE("Two runs give the same file, and the file gives the same picture") {
    auto draw = [](Painter& painter) {
        painter.Line({3, 5}, {60, 41}, 2.5f, {0.2f, 0.4f, 0.6f, 0.7f});
        painter.Quad(Texture::Make(Picture(9, 9, {200, 150, 90, 120})),
                     {{10, 4}, {50, 12}, {44, 60}, {6, 40}}, Color::White());
    };
    Picture seen = Paint(draw);
    std::vector<std::uint8_t> file = seen.EncodePng();
    REQUIRE(!file.empty());
    CHECK(file == Paint(draw).EncodePng());
    std::optional<Picture> read = Picture::Decode(file);
    REQUIRE(read);
    CHECK(std::ranges::equal(read->Pixels(), seen.Pixels()));
}
