#include "engine/view/ReceivedPicture.h"

#include <SDL_thread.h>

#include <algorithm>
#include <cstdint>

#include "engine/device/DataFolder.h"

namespace {

// Up to the size. The decoder would also take a picture whose size comes later.
constexpr std::string_view pngStart("\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16);

std::span<const std::uint8_t> AsBytes(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

// A big-endian number; 0 beyond the end.
std::size_t Number(std::string_view bytes, std::size_t position, int length) {
    std::size_t number = 0;
    if (position + std::size_t(length) > bytes.size()) return 0;
    for (std::uint8_t byte : AsBytes(bytes.substr(position, std::size_t(length))))
        number = number << 8 | byte;
    return number;
}

bool IsSizeAcceptable(std::size_t width, std::size_t height) {
    constexpr std::size_t longest = ReceivedPicture::longestSide;
    return width >= 1 && width <= longest && height >= 1 && height <= longest;
}

// A JPEG may paint its picture in several passes. Half a million of them fit into a file, and take minutes.
bool HasFewPasses(std::string_view bytes) {
    constexpr int mostPasses = 100;
    constexpr std::string_view start = "\xff\xda";
    int passes = 0;
    for (std::size_t place = 0; (place = bytes.find(start, place)) != bytes.npos; place += start.size())
        if (++passes > mostPasses) return false;
    return true;
}

// A JPEG is a row of segments, each with a marker and its length. One of them tells the size. Behind a marker
// that has no length, the decoder would read on at another place than this.
bool IsJpegAcceptable(std::string_view bytes) {
    for (std::size_t place = 2; Number(bytes, place, 1) == 0xff;) {
        const std::size_t marker = Number(bytes, place + 1, 1);
        const bool isFrame =
            marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
        if (isFrame) return IsSizeAcceptable(Number(bytes, place + 7, 2), Number(bytes, place + 5, 2));
        if (marker < 0xc0 || (marker >= 0xd0 && marker <= 0xda)) return false;
        // Any number of fill bytes may stand before a marker.
        place += marker == 0xff ? 1 : 2 + Number(bytes, place + 2, 2);
    }
    return false;
}

std::optional<Picture> KeepNow(const std::string& bytes, const std::string& name, int neededSide) {
    if (!ReceivedPicture::IsAcceptable(bytes)) return {};
    std::optional<Picture> picture = Picture::Decode(AsBytes(bytes));
    if (!picture) return {};
    const float scale = float(neededSide) / float(std::max(picture->Width(), picture->Height()));
    auto shrunk = [scale](int side) { return std::max(1, int(float(side) * scale)); };
    if (scale < 1) picture = picture->Resized(shrunk(picture->Width()), shrunk(picture->Height()));
    std::string png = bytes;
    if (scale < 1 || !png.starts_with(pngStart)) {
        const std::vector<std::uint8_t> encoded = picture->EncodePng();
        png.assign(encoded.begin(), encoded.end());
    }
    return !png.empty() && DataFolder::Write(name, png) ? std::move(picture) : std::nullopt;
}

}  // namespace

bool ReceivedPicture::IsAcceptable(std::string_view bytes) {
    if (bytes.starts_with(pngStart)) return IsSizeAcceptable(Number(bytes, 16, 4), Number(bytes, 20, 4));
    return bytes.starts_with("\xff\xd8") && IsJpegAcceptable(bytes) && HasFewPasses(bytes);
}

std::future<std::optional<Picture>> ReceivedPicture::Keep(std::string bytes, std::string name,
                                                          int neededSide) {
    return std::async(std::launch::async, [bytes = std::move(bytes), name = std::move(name), neededSide] {
        std::optional<Picture> picture = KeepNow(bytes, name, neededSide);
        // What the decoder noted of its errors belongs to this thread, and would outlive it.
        SDL_TLSCleanup();
        return picture;
    });
}
