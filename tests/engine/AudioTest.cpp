/*
 * Writes two tones as WAV files, opens the game's audio on them with one of SDL's drivers that
 * need no sound card, and checks what plays. With "dummy" only the game's clock counts, which
 * Audio::Step moves on. With "disk" SDL writes what would be heard to a file, and the test
 * measures waves and loudness in it. The fixture sets the driver before audio opens and closes
 * audio before its folder is removed.
 */
#include "engine/device/Audio.h"

#include <SDL.h>
#include <doctest/doctest.h>

#include <chrono>
#include <cmath>
#include <fstream>
#include <thread>

#include "engine/device/WholeFile.h"
#include "tests/TestProfile.h"

namespace {

// A tone that crosses zero `pitch` times upwards in a second.
void WriteTone(const std::string& path, float seconds, float pitch) {
    // One channel of 16 bits, 44100 samples a second. The bytes are appended as they lie in
    // memory, which suits WAV on a little-endian machine.
    std::string samples;
    for (int i = 0; i < int(seconds * 44100); ++i) {
        auto sample = std::int16_t(10000 * std::sin(i * pitch * 6.2831853f / 44100));
        samples.append(reinterpret_cast<const char*>(&sample), 2);
    }
    // The lowest bytes of a number, again for little-endian machines.
    auto number = [](std::uint32_t value, int size) {
        return std::string(reinterpret_cast<const char*>(&value), std::size_t(size));
    };
    std::string size = number(std::uint32_t(samples.size()), 4);
    // The 36 bytes are "WAVE" (4), the format chunk (24) and the head of the data chunk (8). Half
    // a second has 22050 samples or 44100 bytes, so the first size is 44136.
    WholeFile::Write(path, "RIFF" + number(std::uint32_t(samples.size() + 36), 4) + "WAVEfmt " +
                               number(16, 4) + number(1, 2) + number(1, 2) + number(44100, 4) +
                               number(88200, 4) + number(2, 2) + number(16, 2) + "data" + size + samples);
}

// As a derived class it finds the folder ready when it starts, and the folder goes only after its
// own destructor.
struct Fixture : TestProfile {
    explicit Fixture(const char* driver) {
        // SDL looks at these variables when audio opens, so they come before Audio::Open.
        SDL_setenv("SDL_AUDIODRIVER", driver, 1);
        SDL_setenv("SDL_DISKAUDIOFILE", (folder + "/heard").c_str(), 1);
        // Faster than is heard, but slower than the file is read.
        SDL_setenv("SDL_DISKAUDIODELAY", "1", 1);
        WriteTone(folder + "/sounds/SFX/tap.wav", 0.5f, 441);
        WriteTone(folder + "/sounds/Music/town.wav", 1, 100);
        Audio::Open(folder + "/sounds");
    }
    ~Fixture() {
        Audio::Close();
        // Later tests shall not write to a file in a folder that is gone.
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    }
};

}  // namespace

TEST_CASE("Sounds last as long as the game's clock says") {
    Fixture fixture("dummy");
    Audio::Playing tap = Audio::Play("tap");
    Audio::Playing high = Audio::Play("tap", {.pitch = 2});
    Audio::Playing loop = Audio::Play("tap", {.loop = true});
    // The tap lasts 0.5 seconds and 0.25 at twice the pitch: after 0.3 only the high one has
    // ended, after 0.6 the plain one too. The loop goes on, so the name still counts as playing.
    Audio::Step(0.3f);
    CHECK(Audio::IsPlaying(tap));
    CHECK_FALSE(Audio::IsPlaying(high));
    Audio::Step(0.3f);
    CHECK_FALSE(Audio::IsPlaying(tap));
    CHECK(Audio::IsPlaying("tap"));

    // Stopping within a second: after 0.9 it still plays, after 1.1 it doesn't, and then there is
    // nothing left to stop.
    CHECK(Audio::Stop(loop, 1));
    Audio::Step(0.9f);
    CHECK(Audio::IsPlaying(loop));
    Audio::Step(0.2f);
    CHECK_FALSE(Audio::IsPlaying(loop));
    CHECK_FALSE(Audio::Stop(loop));

    CHECK(Audio::Play("no such sound") == 0);
    CHECK(Audio::First("Music") == "town");
}

TEST_CASE("What is heard follows pitch and volume") {
    float pitch = 1;
    float volume = 1;
    SUBCASE("as recorded") {}
    SUBCASE("an octave higher") {
        pitch = 2;
    }
    SUBCASE("half as loud") {
        volume = 0.5f;
    }
    SUBCASE("silent") {
        volume = 0;
    }
    Fixture fixture("disk");
    Audio::SetVolume("SFX", volume);
    Audio::Play("tap", {.pitch = pitch});

    std::string heard;
    std::size_t start = 0;
    // Silence never brings a byte other than 0, so waiting for one would be in vain: one round is
    // enough.
    auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(volume > 0 ? 10 : 0);
    do {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        heard = WholeFile::Read(fixture.folder + "/heard").value_or("");
        // Skips the silence before the tone. From there the loop waits for a second of sound, at 4
        // bytes for two channels, which is longer than the tone.
        start = heard.find_first_not_of('\0');
    } while ((start == std::string::npos || heard.size() < start + 44100 * 4) &&
             std::chrono::steady_clock::now() < limit);

    auto samples = reinterpret_cast<const std::int16_t*>(heard.data());
    int crossings = 0;
    int loudest = 0;
    // Samples of both channels take turns, so steps of 2 stay on one channel.
    for (std::size_t i = 2; i < heard.size() / 2; i += 2) {
        // Counts the steps from below zero upwards, one for each wave: 441 * 0.5 and 882 * 0.25
        // both make 220.5.
        crossings += samples[i - 2] < 0 && samples[i] >= 0;
        loudest = std::max(loudest, int(samples[i]));
    }
    CHECK(loudest == doctest::Approx(10000 * volume).epsilon(0.02));
    // Half a second of the tone, or a quarter at twice the pitch: as many waves.
    if (volume > 0) CHECK(std::abs(crossings - 220) <= 2);
}
