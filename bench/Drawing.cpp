// What a drawn frame costs, against a pass by hand over as many pixels.

#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "bench/SampleTown.h"
#include "engine/view/Painter.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"
#include "engine/view/View.h"

namespace {

constexpr int frames = 60;

template <class Work>
double Milliseconds(Work work) {
    auto start = std::chrono::steady_clock::now();
    for (int frame = 0; frame < frames; frame++) work(frame);
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() /
           frames;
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

// The sample town with its interface, moving as it does for a player.
double Town(Screen& screen, Painter& painter) {
    SampleTown town;
    View::SetSize({1280, 720});
    View::SetPainter(&painter);
    Frame::Run(1);
    double time = Milliseconds([&](int) {
        Frame::Step(1 / 60.0f);
        screen.Read();
        screen.Present();
    });
    View::SetPainter(nullptr);
    return time;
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
    for (auto [name, measure] : {std::pair{"2,000 turned sprites", &Sprites}, {"the sample town", &Town}}) {
        double time = measure(screen, painter);
        std::printf("%-21s at 1280x720: %5.1f ms a frame, %5.1f times a pass over its pixels (%s)\n", name,
                    time, time / pass, screen.HasOpenGL() ? "OpenGL" : "without OpenGL");
    }
    return picture.At(0, 0).r == 1;
}
