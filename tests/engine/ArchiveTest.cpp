/*
 * Packs a few entries with a password and unpacks them again, mostly those of Town. The tests
 * cover the way there and back, reading by Python's zipfile, wrong passwords, damaged bytes, and
 * the limits that a caller sets for unpacking.
 */
#include "engine/device/Archive.h"

#include <doctest/doctest.h>

#include <cstdlib>

#include "engine/device/WholeFile.h"
#include "tests/TestProfile.h"

namespace {

// One long entry that packs well and ends in letters of two bytes each, 300008 bytes in all, then
// a tiny, an empty and a short one.
std::vector<Archive::Entry> Town() {
    return {{"en", std::string(300000, 'e') + "Тест"}, {"it", "{}"}, {"empty", ""}, {"_fix", "fix"}};
}

}  // namespace

TEST_CASE("An archive gives back its entries in order") {
    std::string archive = Archive::Pack(Town(), "secret");
    // Over 300000 bytes go in, so this holds only if they are compressed.
    CHECK(archive.size() < 5000);
    std::vector<Archive::Entry> entries = Archive::Unpack(archive, "secret");
    REQUIRE(entries.size() == 4);
    for (std::size_t i = 0; i < 4; ++i) {
        CHECK(entries[i].name == Town()[i].name);
        CHECK(entries[i].bytes == Town()[i].bytes);
    }
}

TEST_CASE("An archive opens in an ordinary zip tool") {
    TestProfile profile;
    std::string path = profile.folder + "/town.zip";
    std::string archive = Archive::Pack(Town(), "p w~");
    WholeFile::Write(path, archive);
    // The quotes around END keep the shell from changing the script. It wants each entry above 2
    // bytes encrypted (flag 1) and deflated (type 8), which leaves out "it" and "empty". A failed
    // assert ends Python with a code other than 0.
    std::string python = "python3 - '" + path + R"(' <<'END'
import sys, zipfile
zip = zipfile.ZipFile(sys.argv[1])
zip.setpassword(b"p w~")
assert zip.namelist() == ["en", "it", "empty", "_fix"], zip.namelist()
assert zip.read("en").decode() == "e" * 300000 + "Тест"
assert zip.read("it") == b"{}" and zip.read("empty") == b"" and zip.read("_fix") == b"fix"
assert all(entry.flag_bits & 1 and entry.compress_type == 8 for entry in zip.infolist() if entry.file_size > 2)
END)";
    CHECK(std::system(python.c_str()) == 0);
}

TEST_CASE("No wrong password opens an archive, not even one that the encryption lets through") {
    std::string archive = Archive::Pack({{"it", "{\"n\":1}"}, {"_fix", "fix"}}, "secret");
    // The classic zip encryption has one check byte, which a wrong password meets once in 256
    // times. About eight of these 2000 get past such a check and must fail later.
    for (int i = 0; i < 2000; ++i) CHECK_THROWS(Archive::Unpack(archive, "wrong" + std::to_string(i)));
}

TEST_CASE("A damaged archive never yields other contents") {
    std::string archive = Archive::Pack({{"en", "{\"a\":\"some buildings\"}"}, {"_fix", "fix"}}, "secret");
    CHECK_THROWS(Archive::Unpack("", "secret"));
    for (std::size_t size = 0; size < archive.size(); size += 7) {
        CHECK_THROWS(Archive::Unpack(std::string_view(archive).substr(0, size), "secret"));
    }
    for (std::size_t i = 0; i < archive.size(); ++i) {
        std::string damaged = archive;
        // Flips one bit of each byte in turn. Some flips may go unnoticed, such as one in a name,
        // so unpacking may succeed, but only with the bytes that were packed. An exception of
        // another kind than runtime_error fails the test.
        damaged[i] ^= 0x10;
        try {
            for (const Archive::Entry& entry : Archive::Unpack(damaged, "secret")) {
                CAPTURE(i);
                CHECK((entry.bytes == "{\"a\":\"some buildings\"}" || entry.bytes == "fix"));
            }
        } catch (const std::runtime_error&) {
        }
    }
}

TEST_CASE("An archive from outside can't fill the memory") {
    std::string archive = Archive::Pack(Town(), "secret");
    // The limits are a number of entries and a number of bytes. Four entries break the first pair,
    // the 300008 bytes of "en" the second, and all 300013 bytes fit the third.
    CHECK_THROWS_WITH(Archive::Unpack(archive, "secret", {3, 1 << 20}), "Can't unpack: too many entries");
    CHECK_THROWS_WITH(Archive::Unpack(archive, "secret", {10, 300000}), "Can't unpack \"en\": too large");
    CHECK(Archive::Unpack(archive, "secret", {4, 301000}).size() == 4);
}
