#include "game/Scripts/Sound/SoundManager.h"

#include <filesystem>

#include "engine/base/Fields.h"
#include "engine/base/Static.h"
#include "engine/content/Content.h"
#include "engine/device/Preferences.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityView.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/Tools/RandomExtensions.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr const char* silenceRoutine = "StopMusicRoutine";
// Of the animals, in seconds.
constexpr std::int64_t longestSilence = 10;

Instance<SoundManager> current;

bool IsPlayerLoaded() {
    Ref<Player> player = Player::Current();
    return player && player->Loaded();
}

std::string FindSoundFault(const std::string& name) {
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(Content::Path("sounds/SFX"), ignored)) {
        if (file.path().stem() == name) return "";
    }
    return "There is no sound \"" + name + "\" in sounds/SFX";
}

}  // namespace

Ref<SoundManager> SoundManager::instance() {
    return current;
}

void SoundManager::ItemSound::Fields(FieldVisitor& fields) {
    fields("item", item)("soundID", soundID);
}
void SoundManager::EntitySound::Fields(FieldVisitor& fields) {
    fields("entity", entity)("soundID", soundID);
}
std::string SoundManager::ItemSound::FindFault() const {
    return FindSoundFault(soundID);
}
std::string SoundManager::EntitySound::FindFault() const {
    return FindSoundFault(soundID);
}

void SoundManager::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("soundsOnGet", soundsOnGet)("soundsOnSpend", soundsOnSpend)("toolSounds", toolSounds);
    fields("soundsOnIdle", soundsOnIdle)("soundsOnStart", soundsOnStart)("congrats", congrats);
}

void SoundManager::OnWake() {
    current.TakeLatest(this);
    InitializeSettings();
    PlayerItems::ItemUpdatedEventEndGlobal.Add(this, &SoundManager::OnItemUpdate);
    PlayerItems::OnGlobalStorageUp.Add(this, [this](MapObject*, int) { Audio::Play(congrats); });
    Player::OnLevelUp.Add(this, [this](Player*) { PlayCongrats(); });
    EntityBuilder::OnGlobalBuilt.Add(this, &SoundManager::OnBuilt);
    nextAnimalSound = Clocks::time + longestSilence;
}

void SoundManager::Start() {
    GameCamera::OnClickEntity.Add(this, &SoundManager::OnTap);
}

// ---- Settings ----

void SoundManager::InitializeSettings() {
    for (const char* key : {"SFX", "Music"}) {
        if (!Preferences::Has(key)) Preferences::SetInteger(key, 1);
    }
    // Both are read first, for each switch writes its own.
    bool sound = Preferences::GetInteger("SFX") == 1;
    bool track = Preferences::GetInteger("Music") == 1;
    ToggleSound(sound);
    ToggleMusic(track);
}

void SoundManager::ToggleSound(bool value) {
    isSfxOn = value;
    Audio::SetVolume("SFX", value ? 1 : 0);
    Preferences::SetInteger("SFX", value);
    Preferences::Flush();
}

void SoundManager::ToggleMusic(bool value) {
    isMusicOn = value;
    if (value) {
        PlayMusic();
    } else {
        StopMusic();
    }
    Preferences::SetInteger("Music", value);
    Preferences::Flush();
}

void SoundManager::PlayMusic() {
    Audio::SetVolume("Music", 1);
    std::string track = Audio::First("Music");
    if (!track.empty()) Audio::PlayMusic(track);
    if (current) StopRoutines(current, silenceRoutine);
}

void SoundManager::StopMusic() {
    Audio::StopMusic(1);
    if (!current || !current->GetObject()->IsActiveInScene()) {
        Audio::SetVolume("Music", 0);
        return;
    }
    StopRoutines(current, silenceRoutine);
    StartRoutine(current, current->SilenceMusic(), silenceRoutine);
}

Routine SoundManager::SilenceMusic() {
    co_await Seconds(1);
    Audio::SetVolume("Music", 0);
}

// ---- What happens in the town ----

void SoundManager::OnItemUpdate(Player* player, int itemId, int change, SceneObject* source, DisplayType,
                                bool) {
    if (!isSfxOn || !player || !player->IsCurrent() || !player->Loaded() || change == 0) return;
    if (change < 0 && source) {
        auto view = source->GetComponent<EntityView>();
        const EntityData* building = view && view->Entity ? view->Entity->EntityData() : nullptr;
        for (const EntitySound& sound : soundsOnStart) {
            if (!building || sound.entity != building) continue;
            Audio::Play(sound.soundID);
            return;
        }
    }
    for (const ItemSound& sound : change > 0 ? soundsOnGet : soundsOnSpend) {
        if (sound.item && sound.item->id == itemId) Audio::Play(sound.soundID);
    }
}

void SoundManager::PlayToolSound(const ItemData* item) const {
    for (const ItemSound& sound : toolSounds) {
        if (!item || sound.item != item) continue;
        Audio::Play(sound.soundID);
        return;
    }
}

void SoundManager::PlayCongrats() const {
    if (isSfxOn && IsPlayerLoaded()) Audio::Play(congrats);
}

void SoundManager::OnBuilt(EntityBase* building, bool isBuilt) {
    EntityCategory category = building->EntityData()->Category();
    if (isBuilt && category != EntityCategory::Farm && category != EntityCategory::Clicker) PlayCongrats();
}

SceneObject* SoundManager::OnTap(SceneObject* object, bool isLongPress) {
    if (object && !isLongPress && !Audio::IsPlaying("tap")) Audio::Play("tap");
    return object;
}

// Now and then one of the town's animals is heard.
void SoundManager::Update() {
    nextAnimalSound = Clocks::Limited(nextAnimalSound, longestSilence);
    if (!IsPlayerLoaded() || Clocks::time < nextAnimalSound || soundsOnIdle.empty()) return;
    const EntitySound sound = Extensions::GetRandom(soundsOnIdle);
    bool isThere = sound.entity && Player::Current()->Entities->GetEntity(sound.entity);
    if (isThere) Audio::Play(sound.soundID);
    nextAnimalSound = Clocks::time + (isThere ? 7 : 1);
}

void SoundManager::SustainSound(Audio::Playing& sound, std::string_view name) {
    if (!Audio::IsPlaying(sound)) sound = Audio::Play(name);
}
