#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Static.h"
#include "engine/device/Audio.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Items/Enumerations.h"

class EntityBase;
class EntityData;
class ItemData;
class Player;
class SceneObject;

// Lets the town be heard: what happens to goods, taps, good news, its animals and the music. The player
// switches sounds and music on and off in the settings, which are kept on the device.
class SoundManager : public Component {
public:
    struct ItemSound {
        const ItemData* item = nullptr;
        std::string soundID;
        void Fields(FieldVisitor& fields);
        std::string FindFault() const;
    };
    struct EntitySound {
        const EntityData* entity = nullptr;
        std::string soundID;
        void Fields(FieldVisitor& fields);
        std::string FindFault() const;
    };

    std::vector<ItemSound> soundsOnGet;
    std::vector<ItemSound> soundsOnSpend;
    std::vector<ItemSound> toolSounds;
    std::vector<EntitySound> soundsOnIdle;
    // Instead of those on spending, when something is spent in such a building.
    std::vector<EntitySound> soundsOnStart;
    std::string congrats;

    static Ref<SoundManager> instance();

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void Start() override;
    void Update() override;

    // As the player has set them.
    static bool sfx() { return isSfxOn; }
    static bool music() { return isMusicOn; }
    static void InitializeSettings();
    static void ToggleSound(bool value);
    static void ToggleMusic(bool value);
    static void PlayMusic();
    static void StopMusic();

    void PlayToolSound(const ItemData* item) const;

    // For sounds that go on as long as something calls for them.
    static void SustainSound(Audio::Playing& sound, std::string_view name);
    static bool InterruptSound(Audio::Playing sound) { return Audio::Stop(sound); }
    static bool FadeOutSound(Audio::Playing sound) { return Audio::Stop(sound, 1); }

private:
    void OnItemUpdate(Player* player, int itemId, int change, SceneObject* source, DisplayType, bool);
    void PlayCongrats() const;
    void OnBuilt(EntityBase* building, bool isBuilt);
    SceneObject* OnTap(SceneObject* object, bool isLongPress);
    Routine SilenceMusic();

    inline static Static<bool> isSfxOn = true;
    inline static Static<bool> isMusicOn = true;
    std::int64_t nextAnimalSound = 0;
};
