#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Sounds by name. Each folder inside the opened one is a category with a volume, each file in it a sound
// named after the file. How long a sound lasts is counted on the game's clock, so the game goes on the same
// way without a device to hear it; the device only plays along.
namespace Audio {

// One playing of a sound. It reads as not playing once that has ended; 0 is none.
using Playing = std::uint32_t;

void Open(const std::string& folder);
// Silences and forgets everything.
void Close();
// Called once a frame by the engine with the length of the frame.
void Step(float seconds);
void SetPaused(bool paused);

struct Options {
    float pitch = 1;  // 2 is an octave higher and half as long
    float fadeIn = 0;
    bool loop = false;
};
// 0 when there is no such sound, which is logged once.
Playing Play(std::string_view name, Options options = {});
bool IsPlaying(Playing playing);
bool IsPlaying(std::string_view name);
// Fades over the seconds first; it counts as playing until then. False when it was not playing.
bool Stop(Playing playing, float fade = 0);

// 0 to 1; every category begins with 1.
void SetVolume(std::string_view category, float volume);
float Volume(std::string_view category);
// The first sound of a category by name; empty when it has none.
std::string First(std::string_view category);

// The one piece of music, repeated until another one or a stop.
void PlayMusic(std::string_view name, float fadeIn = 0);
void StopMusic(float fade = 0);
// Empty when there is none.
const std::string& Music();

}  // namespace Audio
