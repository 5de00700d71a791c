#pragma once

#include <future>
#include <optional>
#include <string>

#include "engine/view/Picture.h"

// Pictures that come from a server, and may be anything.
namespace ReceivedPicture {

// The longest side that is accepted: a small file can unpack to gigabytes.
inline constexpr int longestSide = 4096;

// Whether the bytes begin like a PNG or JPEG of an acceptable size. Unpacks nothing.
bool IsAcceptable(std::string_view bytes);

// Keeps the picture as a PNG in the data folder, shrunk to the side that is needed, and gives its pixels;
// none when it isn't acceptable, is broken or can't be written. Nothing of this holds up the caller, but the
// future waits for it when it goes.
std::future<std::optional<Picture>> Keep(std::string bytes, std::string name, int neededSide = longestSide);

}  // namespace ReceivedPicture
