#include "game/Scripts/Sound/SoundEventHandler.h"

#include "engine/base/Fields.h"
#include "game/Scripts/Sound/SoundManager.h"
#include "sdk/Scripts/User/Player.h"

void SoundEventHandler::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields.Method("playSound", this, &SoundEventHandler::playSound);
    fields.Method("stopSound", this, &SoundEventHandler::stopSound);
    fields.Method("stopPermanent", this, &SoundEventHandler::stopPermanent);
}

void SoundEventHandler::playSound(const std::string& soundID) {
    Ref<Player> active = Player::Active();
    if (!SoundManager::sfx() || !active || !active->Loaded() || soundID.empty()) return;
    Audio::Stop(player);
    player = Audio::Play(soundID);
}

void SoundEventHandler::stopSound(float fade) {
    Audio::Stop(player, fade);
    player = 0;
}
