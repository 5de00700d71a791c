#include "engine/device/Audio.h"

#include <doctest/doctest.h>

#include "game/Scripts/Sound/SoundManager.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "tests/game/TestTown.h"

TEST_CASE("The town has music, and every sound that it names") {
    Audio::Open("content/sounds");
    {
        TestTown town;
        CHECK(Audio::Music() == "town");
        std::vector<std::string> names{"tap", "pop", "exp", "build", SoundManager::instance()->congrats};
        auto sounds = SoundManager::instance();
        for (const auto* list : {&sounds->soundsOnGet, &sounds->soundsOnSpend, &sounds->toolSounds}) {
            for (const SoundManager::ItemSound& sound : *list) names.push_back(sound.soundID);
        }
        for (const auto* list : {&sounds->soundsOnIdle, &sounds->soundsOnStart}) {
            for (const SoundManager::EntitySound& sound : *list) names.push_back(sound.soundID);
        }
        const std::string& congrats = SoundManager::instance()->congrats;
        EntityBuilder::CreateStatic(EntityDatabase::instance()->Item("house_1"), {12, 0, 19}, true)->Build();
        CHECK(Audio::IsPlaying(congrats));
        for (const std::string& name : names) CHECK_MESSAGE(Audio::Play(name) != 0, name);

        SoundManager::ToggleMusic(false);
        CHECK(Audio::Music().empty());
    }
    Audio::Close();
}
