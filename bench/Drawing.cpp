// What a drawn frame costs, against a pass by hand over as many pixels.

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <vector>

#include "bench/SampleTown.h"
#include "engine/view/Camera.h"
#include "engine/view/Painter.h"
#include "engine/view/Screen.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/Texture.h"
#include "engine/view/View.h"

namespace {

// Of the fastest frame: what else the machine does must not count.
template <class Work>
double Milliseconds(Work work, int frames = 60) {
    double fastest = 1e9;
    for (int frame = 0; frame < frames; frame++) {
        auto start = std::chrono::steady_clock::now();
        work(frame);
        std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        fastest = std::min(fastest, time.count());
    }
    return fastest;
}

// 2,000 turned sprites.
double Sprites(Screen& screen, Painter& painter) {
    constexpr int sprites = 2000;
    std::shared_ptr<Texture> textures[4];
    for (int i = 0; i < 4; i++) {
        Picture picture(64, 64);
        for (int y = 0; y < 64; y++)
            for (int x = 0; x < 64; x++)
                if (std::hypot(x - 31.5, y - 31.5) < 30)
                    picture.At(x, y) = {std::uint8_t(x * 4), std::uint8_t(y * 4), std::uint8_t(i * 80), 255};
        textures[i] = Texture::Make(std::move(picture));
    }
    return Milliseconds([&](int frame) {
        painter.BeginFrame({0.5f, 0.7f, 0.4f});
        for (int i = 0; i < sprites; i++) {
            float angle = float(i + frame) * 0.1f;
            Vector2 middle(float(i * 37 % 1280), float(i * 91 % 720));
            Vector2 right(std::cos(angle) * 32, std::sin(angle) * 32), down(-right.y, right.x);
            painter.Quad(
                textures[i * 4 / sprites],
                {middle - right - down, middle + right - down, middle + right + down, middle - right + down},
                Color::White());
        }
        painter.EndFrame();
        screen.Read();
        screen.Present();
    });
}

// 3,000 buildings in sight, which show so many different pictures, and others beside them.
double Buildings(Screen& screen, Painter& painter, std::size_t pictures, int outOfSight) {
    std::vector<Sprite*> sprites = Content::All<Sprite>();
    std::erase_if(sprites, [](const Sprite* one) {
        return one->sheet || one->file.empty() || one->Size().x < 250 || one->Size().x > 400;
    });
    sprites.resize(std::min(sprites.size(), pictures));
    Scenes::Clear();
    Scene* scene = Scenes::Make("buildings");
    auto* camera = scene->AddObject("camera")->AddComponent<Camera>();
    camera->orthographic = true;
    camera->orthographicSize = 100;
    for (int i = 0; i < 3000 + outOfSight; i++) {
        SceneObject* building = scene->AddObject("building");
        float side = i < 3000 ? 0 : 1000;
        building->SetPosition(
            {float(i * 37 % 300 - 150) + side, float(i * 91 % 180 - 90), float(i % 500 + 10)});
        building->AddComponent<SpriteRenderer>()->sprite = sprites[std::size_t(i) % sprites.size()];
    }
    View::SetSize({1280, 720});
    View::SetPainter(&painter);
    Frame::Run(1);
    double time = Milliseconds([&](int) {
        View::DrawFrame();
        screen.Read();
        screen.Present();
    });
    View::SetPainter(nullptr);
    Scenes::Clear();
    return time;
}

struct TownTimes {
    // With all pictures to be drawn from their files.
    double first;
    double later;
};

// The sample town with its interface, moving as it does for a player.
TownTimes Town(Screen& screen, Painter& painter) {
    SampleTown town;
    View::SetSize({1280, 720});
    View::SetPainter(&painter);
    auto frame = [&](int) {
        Frame::Step(1 / 60.0f);
        screen.Read();
        screen.Present();
    };
    TownTimes times{Milliseconds(frame, 1), Milliseconds(frame)};
    View::SetPainter(nullptr);
    return times;
}

}  // namespace

int main() {
    Screen screen("Drawing", 1280, 720, false);
    Painter painter(screen);
    Picture picture(1280, 720);
    double pass = Milliseconds([&](int frame) {
        for (Pixel& pixel : picture.Pixels()) pixel.r = std::uint8_t(pixel.r + frame + pixel.g);
    });
    // Reading the picture back is part of it, so that nothing is left for later.
    auto print = [&](const char* name, double time) {
        std::printf("%-44s %6.1f ms a frame, %5.1f times a pass over its pixels\n", name, time, time / pass);
    };
    std::printf("1280x720, %s\n", screen.HasOpenGL() ? "OpenGL" : "without OpenGL");
    print("2,000 turned sprites", Sprites(screen, painter));
    TownTimes town = Town(screen, painter);
    print("the sample town", town.later);
    print("... its first frame", town.first);
    print("3,000 buildings with one picture", Buildings(screen, painter, 1, 0));
    print("... with 30 pictures", Buildings(screen, painter, 30, 0));
    print("... with 30 pictures, 27,000 more out of sight", Buildings(screen, painter, 30, 27000));
    return picture.At(0, 0).r == 1;
}
