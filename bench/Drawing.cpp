#include <chrono>
#include <cmath>
#include <cstdio>

#include "engine/view/Painter.h"
#include "engine/view/Screen.h"
#include "engine/view/Texture.h"

// What a frame of 2,000 turned sprites costs, against filling a picture of the same size by hand.
int main() {
    constexpr int sprites = 2000, frames = 60;
    Screen screen("Drawing", 1280, 720, false);
    Painter painter(screen);
    std::shared_ptr<Texture> textures[4];
    for (int i = 0; i < 4; i++) {
        Picture picture(64, 64);
        for (int y = 0; y < 64; y++)
            for (int x = 0; x < 64; x++)
                if (std::hypot(x - 31.5, y - 31.5) < 30)
                    picture.At(x, y) = {std::uint8_t(x * 4), std::uint8_t(y * 4), std::uint8_t(i * 80), 255};
        textures[i] = Texture::Make(std::move(picture));
    }

    auto now = [] { return std::chrono::steady_clock::now(); };
    auto milliseconds = [](auto from, auto to) {
        return std::chrono::duration<double, std::milli>(to - from).count() / frames;
    };
    auto start = now();
    for (int frame = 0; frame < frames; frame++) {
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
        if (frame == 0) screen.Read();
        screen.Present();
    }
    screen.Read();
    auto drawn = now();

    Picture picture(1280, 720);
    for (int frame = 0; frame < frames; frame++)
        for (Pixel& pixel : picture.Pixels()) pixel.r = std::uint8_t(pixel.r + frame + pixel.g);
    auto filled = now();

    double frameTime = milliseconds(start, drawn), fillTime = milliseconds(drawn, filled);
    std::printf("%d turned sprites at 1280x720: %.1f ms a frame, %.1f times a pass over its pixels (%s)\n",
                sprites, frameTime, frameTime / fillTime, screen.HasOpenGL() ? "OpenGL" : "without OpenGL");
    return picture.At(0, 0).r == 1;
}
