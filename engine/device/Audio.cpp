/*
 * Plays sounds and music through SDL_mixer while keeping its own account of what is playing. Open
 * fills the table of sounds from the folders, Play loads a sound at first use, starts it on a free
 * channel and adds a voice, and Step counts the voices down and removes those that have ended.
 * IsPlaying asks the voices, not the device. Everything shares one State, which Close resets
 * before the device is closed.
 */
#include "engine/device/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <vector>

#include "engine/base/Log.h"

namespace {

// Everything is decoded into 16-bit stereo, so that resampling needs one loop.
constexpr int frequency = 44100;
// Two sides of two bytes each.
constexpr int frameSize = 4;
constexpr int channelCount = 32;

struct ChunkCloser {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};
using Chunk = std::unique_ptr<Mix_Chunk, ChunkCloser>;
struct MusicCloser {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};

struct Sound {
    std::string category;
    std::string path;
    Chunk chunk;  // once played
};

// One playing of a sound. The channel is -1 when no channel was free or a later sound has taken it
// over; the voice then still counts down.
struct Voice {
    Audio::Playing id;
    std::string name;
    int channel;
    float length;
    // Seconds until this round ends, or until the fade does once it is stopping.
    float left;
    bool loop;
    bool stopping = false;
};

struct State {
    bool open = false;
    std::map<std::string, Sound, std::less<>> sounds;
    std::map<std::string, float, std::less<>> volumes;
    std::vector<Voice> voices;
    Audio::Playing last = 0;
    // A channel plays straight from these samples, so they are kept until the channel is given
    // another sound.
    std::array<Chunk, channelCount> resampled;  // what a channel plays at another pitch
    std::unique_ptr<Mix_Music, MusicCloser> music;
    // Empty as soon as the music is told to stop, even while it still fades out.
    std::string musicName;
    // Names already warned about, or whose files could not be played.
    std::set<std::string, std::less<>> missing;
};

State& GetState() {
    static State& state = *new State;  // never destroyed: the library may be gone by then
    return state;
}

// Without a usable device it tries again with SDL's dummy driver, so sounds are still loaded,
// timed and reported as playing.
bool OpenDevice() {
    auto open = [] {
        return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
               Mix_OpenAudioDevice(frequency, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0;
    };
    if (open()) return true;
    // The driver is chosen when the subsystem starts, so it has to be shut down before the hint
    // can count.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    return open();
}

// From the category's 0 to 1 to the mixer's 0 to 128: 0.5 gives 64.
int MixerVolume(const Sound& sound) {
    return int(std::lround(Audio::Volume(sound.category) * MIX_MAX_VOLUME));
}

// None is logged once for each name.
Sound* FindSound(State& state, std::string_view name) {
    auto sound = state.sounds.find(name);
    if (sound != state.sounds.end()) return &sound->second;
    if (state.missing.emplace(name).second) Log::Warning("There is no sound \"" + std::string(name) + "\".");
    return nullptr;
}

// Steps through the old frames at the pitch and blends the two nearest. At pitch 2, 1000 frames
// become 500; at 0.5 they become 2000, and new frame 3 lies at 1.5, half of frame 1 and half of
// frame 2. The pitch must be above 0 and the chunk must hold at least one frame, or count - 1
// would wrap around; Play checks both.
Chunk Resample(const Mix_Chunk& chunk, float pitch) {
    auto from = reinterpret_cast<const std::int16_t*>(chunk.abuf);
    std::size_t count = chunk.alen / frameSize;
    std::size_t newCount = std::max<std::size_t>(1, std::size_t(double(count) / pitch));
    // From SDL's allocator, because Mix_FreeChunk gives the samples back to it.
    auto to = static_cast<std::int16_t*>(SDL_malloc(newCount * frameSize));
    for (std::size_t i = 0; i < newCount; ++i) {
        double position = std::min(double(i) * pitch, double(count - 1));
        std::size_t before = std::size_t(position);
        std::size_t after = std::min(before + 1, count - 1);
        double share = position - double(before);
        for (std::size_t side = 0; side < 2; ++side) {
            to[i * 2 + side] =
                std::int16_t(from[before * 2 + side] * (1 - share) + from[after * 2 + side] * share);
        }
    }
    Chunk resampled(Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(to), Uint32(newCount * frameSize)));
    resampled->allocated = 1;  // its samples are freed with it
    return resampled;
}

int Milliseconds(float seconds) {
    return int(seconds * 1000);
}

}  // namespace

void Audio::Open(const std::string& folder) {
    // Does nothing when no device is open, so volumes set before the first Open are kept; opening
    // again resets them.
    Close();
    State& state = GetState();
    state.open = OpenDevice();
    if (!state.open) {
        Log::Warning(std::string("No sound: ") + Mix_GetError());
        return;
    }
    Mix_AllocateChannels(channelCount);
    // A folder that can't be opened, or a plain file where a category is expected, counts as
    // empty.
    std::error_code ignored;
    for (const auto& category : std::filesystem::directory_iterator(folder, ignored)) {
        for (const auto& file : std::filesystem::directory_iterator(category.path(), ignored)) {
            state.sounds[file.path().stem().string()] = {
                category.path().filename().string(), file.path().string(), {}};
        }
    }
}

void Audio::Close() {
    State& state = GetState();
    if (!state.open) return;
    // Silence comes first, as the channels and the music play from memory that the reset below
    // frees.
    Mix_HaltChannel(-1);
    Mix_HaltMusic();
    // Numbering goes on after a reset, so a Playing kept from before can't match a new voice.
    Playing last = state.last;
    // Frees the chunks and the music while the mixer is still open.
    state = {};
    state.last = last;
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Audio::Step(float seconds) {
    State& state = GetState();
    std::erase_if(state.voices, [&](Voice& voice) {
        voice.left -= seconds;
        if (voice.left > 0) return false;
        // A loop begins another round unless it is fading out; then the end of the fade is its
        // end.
        if (voice.loop && !voice.stopping) {
            voice.left = voice.length;
            return false;
        }
        return true;
    });
}

void Audio::SetPaused(bool paused) {
    if (!GetState().open) return;
    if (paused) {
        Mix_Pause(-1);
        Mix_PauseMusic();
    } else {
        Mix_Resume(-1);
        Mix_ResumeMusic();
    }
}

Audio::Playing Audio::Play(std::string_view name, Options options) {
    State& state = GetState();
    if (!state.open) return 0;
    Sound* sound = FindSound(state, name);
    if (!sound) return 0;
    // Loaded once and kept for later playings.
    if (!sound->chunk) sound->chunk.reset(Mix_LoadWAV(sound->path.c_str()));
    // Less than one frame leaves nothing to play or resample. The sound moves from the known names
    // to the missing ones, so later calls return 0 without loading or warning again.
    if (!sound->chunk || sound->chunk->alen < frameSize) {
        Log::Warning("Can't play " + sound->path + ": " + Mix_GetError());
        state.sounds.erase(state.sounds.find(name));
        state.missing.emplace(name);
        return 0;
    }
    Mix_Chunk* chunk = sound->chunk.get();
    Chunk resampled;
    // At the normal pitch the channel plays the shared chunk itself, and the local one stays
    // empty.
    if (options.pitch > 0 && options.pitch != 1) {
        resampled = Resample(*chunk, options.pitch);
        chunk = resampled.get();
    }
    // With every channel busy the sound is not heard, but lasts as long.
    int channel = Mix_GroupAvailable(-1);
    if (channel >= 0) {
        Mix_Volume(channel, MixerVolume(*sound));
        Mix_FadeInChannel(channel, chunk, options.loop ? -1 : 0, Milliseconds(options.fadeIn));
        // Moves the ownership but not the samples, so the channel goes on reading from the same
        // place. What the channel played before is freed here.
        state.resampled[std::size_t(channel)] = std::move(resampled);
        // A sound that the device ended a little before the game's clock does has no say over it any more.
        for (Voice& voice : state.voices) {
            if (voice.channel == channel) voice.channel = -1;
        }
    }
    // Taken from the chunk really played, so the pitch is already in it: 88200 frames last 2
    // seconds.
    float length = float(chunk->alen / frameSize) / frequency;
    // Counted up before use, so the first number is 1 and 0 stays free for none. The length goes
    // in twice, as the whole round and as what is left of it.
    state.voices.push_back({++state.last, std::string(name), channel, length, length, options.loop});
    return state.last;
}

bool Audio::IsPlaying(Playing playing) {
    const auto& voices = GetState().voices;
    return std::any_of(voices.begin(), voices.end(), [&](const Voice& voice) { return voice.id == playing; });
}

bool Audio::IsPlaying(std::string_view name) {
    const auto& voices = GetState().voices;
    return std::any_of(voices.begin(), voices.end(), [&](const Voice& voice) { return voice.name == name; });
}

bool Audio::Stop(Playing playing, float fade) {
    State& state = GetState();
    auto voice = std::find_if(state.voices.begin(), state.voices.end(),
                              [&](const Voice& other) { return other.id == playing; });
    if (voice == state.voices.end()) return false;
    if (fade > 0) {
        if (voice->channel >= 0) Mix_FadeOutChannel(voice->channel, Milliseconds(fade));
        // What is left of a loop is only its current round, so the fade alone decides. Another
        // sound may end before its fade: with 0.3 seconds left, a fade of 1 still ends after 0.3.
        voice->left = voice->loop ? fade : std::min(voice->left, fade);
        voice->stopping = true;
    } else {
        if (voice->channel >= 0) Mix_HaltChannel(voice->channel);
        state.voices.erase(voice);
    }
    return true;
}

// Remembered even while closed, and applied at once to what is being heard.
void Audio::SetVolume(std::string_view category, float volume) {
    State& state = GetState();
    state.volumes.insert_or_assign(std::string(category), std::clamp(volume, 0.0f, 1.0f));
    if (!state.open) return;
    for (const Voice& voice : state.voices) {
        auto sound = state.sounds.find(voice.name);
        // The sound is certain to be found: a voice exists only for a loaded sound, and Close
        // drops sounds and voices together.
        if (voice.channel >= 0 && sound->second.category == category) {
            Mix_Volume(voice.channel, MixerVolume(sound->second));
        }
    }
    // Without music the name is empty and nothing is found. Music that is fading out has lost its
    // name too, and so keeps its volume.
    auto music = state.sounds.find(state.musicName);
    if (music != state.sounds.end()) Mix_VolumeMusic(MixerVolume(music->second));
}

float Audio::Volume(std::string_view category) {
    const State& state = GetState();
    auto volume = state.volumes.find(category);
    return volume == state.volumes.end() ? 1 : volume->second;
}

std::string Audio::First(std::string_view category) {
    // The map is sorted by name, so the first match is also the first by name.
    for (const auto& [name, sound] : GetState().sounds) {
        if (sound.category == category) return name;
    }
    return {};
}

void Audio::PlayMusic(std::string_view name, float fadeIn) {
    State& state = GetState();
    if (!state.open) return;
    Sound* sound = FindSound(state, name);
    if (!sound) return;
    // The old piece must be silent before the next line frees it.
    Mix_HaltMusic();
    state.music.reset(Mix_LoadMUS(sound->path.c_str()));
    if (!state.music) {
        Log::Warning("Can't play " + sound->path + ": " + Mix_GetError());
        // The previous piece has been halted by now, so its name must not remain.
        state.musicName.clear();
        return;
    }
    state.musicName = name;
    Mix_VolumeMusic(MixerVolume(*sound));
    Mix_FadeInMusic(state.music.get(), -1, Milliseconds(fadeIn));
}

void Audio::StopMusic(float fade) {
    State& state = GetState();
    if (!state.open || state.musicName.empty()) return;
    if (fade > 0) {
        Mix_FadeOutMusic(Milliseconds(fade));
    } else {
        Mix_HaltMusic();
    }
    // Only the name goes. The music stays loaded, since a fade still plays from it, until
    // PlayMusic or Close frees it.
    state.musicName.clear();
}

const std::string& Audio::Music() {
    return GetState().musicName;
}
