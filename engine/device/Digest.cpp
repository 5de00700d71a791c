#include "engine/device/Digest.h"

#include <fmt/format.h>
#include <openssl/evp.h>

#include <array>
#include <cstdint>

namespace {

constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr std::array<std::int8_t, 256> MakeValues() {
    std::array<std::int8_t, 256> values{};
    values.fill(-1);
    for (std::size_t i = 0; i < alphabet.size(); ++i) values[std::uint8_t(alphabet[i])] = std::int8_t(i);
    return values;
}

constexpr std::array<std::int8_t, 256> digitValues = MakeValues();

}  // namespace

std::string Digest::ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    // The library ends the text with a zero byte, for which a string has room.
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                    reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()));
    return text;
}

std::optional<std::string> Digest::FromBase64(std::string_view text) {
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3 + 3);
    std::uint32_t bits = 0;
    std::size_t digits = 0;
    std::size_t padding = 0;
    for (char character : text) {
        if (character == ' ' || character == '\n' || character == '\r' || character == '\t') continue;
        if (character == '=') {
            ++padding;
            continue;
        }
        int value = digitValues[std::uint8_t(character)];
        if (value < 0 || padding > 0) return std::nullopt;
        bits = bits << 6 | std::uint32_t(value);
        if (++digits % 4 == 0) {
            bytes += char(bits >> 16);
            bytes += char(bits >> 8);
            bytes += char(bits);
        }
    }
    std::size_t rest = digits % 4;
    if (rest == 1 || padding > 2 || (padding > 0 && (rest + padding) != 4)) return std::nullopt;
    if (rest == 2) bytes += char(bits >> 4);
    if (rest == 3) {
        bytes += char(bits >> 10);
        bytes += char(bits >> 2);
    }
    return bytes;
}

std::string Digest::Md5(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, EVP_md5(), nullptr);
    return fmt::format("{:02x}", fmt::join(digest, digest + size, ""));
}
