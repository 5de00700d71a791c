#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

struct Pixel {
    std::uint8_t r = 0;
    std::uint8_t g = 0;
    std::uint8_t b = 0;
    std::uint8_t a = 0;

    constexpr bool operator==(const Pixel&) const = default;
};

// An image in memory, for code that makes or changes textures. Rows run from the top; colours are not
// multiplied by alpha.
class Picture {
public:
    Picture() = default;
    Picture(int width, int height, Pixel fill = {});

    int Width() const { return width; }
    int Height() const { return height; }
    // Row by row.
    std::span<Pixel> Pixels() { return pixels; }
    std::span<const Pixel> Pixels() const { return pixels; }
    // The point must lie inside.
    Pixel& At(int x, int y) { return pixels[std::size_t(y * width + x)]; }
    const Pixel& At(int x, int y) const { return pixels[std::size_t(y * width + x)]; }

    // Replaces what lies under `part`, whose top left corner comes to (x, y); what sticks out is cut off.
    void Paste(const Picture& part, int x, int y);
    // The part of the picture inside the rectangle, which is cut to what there is.
    Picture Cut(int x, int y, int width, int height) const;
    // Each new pixel is the mean of those it covers, so shrinking does not flicker.
    Picture Resized(int width, int height) const;

    // Reads PNG and JPEG; none when the bytes are neither.
    static std::optional<Picture> Decode(std::span<const std::uint8_t> bytes);
    std::vector<std::uint8_t> EncodePng() const;
    static std::optional<Picture> Load(const std::string& path);
    // Writes a PNG. Answers false, with a line in the log, when the file cannot be written.
    bool Save(const std::string& path) const;

private:
    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;
};
