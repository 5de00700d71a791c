#include "game/Scripts/GUI/StorageIndicator.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"
#include "sdk/Scripts/User/Player.h"

void StorageIndicator::Fields(FieldVisitor& fields) {
    ResourceIndicator::Fields(fields);
    fields("StorageTag", StorageTag);
}

void StorageIndicator::OnWake() {
    ResourceIndicator::OnWake();
    PlayerItems::Storage::OnStorageUpdate.Add(this, &StorageIndicator::OnStorage);
    Player::OnLoaded.Add(this, &StorageIndicator::OnLoaded);
    if (expSlider) expSlider->SetWithoutAnimation(0, 0);
    Init(StorageTag);
}

void StorageIndicator::Init(const std::string& tag) {
    StorageTag = tag;
    if (Player::Current() && Player::Current()->Loaded()) OnLoaded(Player::Current(), false);
}

PlayerItems::Storage* StorageIndicator::TargetStorage() const {
    return isLoaded ? Player::Current()->Items->GetStorage(StorageTag) : nullptr;
}

void StorageIndicator::OnLoaded(Player* player, bool) {
    if (!player->IsCurrent()) return;
    isLoaded = true;
    if (!icon->sprite) icon->sprite = TargetStorage()->StorageIcon;
    OnStorage(TargetStorage(), nullptr);
}

void StorageIndicator::OnStorage(PlayerItems::Storage* storage, MapObject*) {
    if (storage == TargetStorage() && expSlider)
        expSlider->SetWithoutAnimation(storage->CurrentAmount(), storage->Size());
}

void StorageIndicator::AnimationStart() {
    IconEnable(true);
}

void StorageIndicator::AnimationEnd() {
    Pulse();
    StartRoutine(this, CloseLater());
}

Routine StorageIndicator::CloseLater() {
    co_await Seconds(2.5);
    IconEnable(false);
}

void StorageIndicator::SetValue(int) {
    if (PlayerItems::Storage* storage = TargetStorage())
        ResourceIndicator::SetValue(storage->CurrentAmount());
}

void StorageIndicator::SetTargetValue(int, int steps) {
    if (PlayerItems::Storage* storage = TargetStorage()) {
        ResourceIndicator::SetTargetValue(storage->CurrentAmount(), steps);
    }
}

void StorageIndicator::Pulse() {
    IconEnable(true);
    ResourceIndicator::Pulse();
}

void StorageIndicator::FinalPulse() {
    IconEnable(true);
    FinalPulseAnimation(0.8f);
}

void StorageIndicator::ColorTweenerOnFinished() {
    ResourceIndicator::ColorTweenerOnFinished();
    IconEnable(false);
}

void StorageIndicator::OnPointerClick(PointerEvent&) {
    if (PlayerItems::Storage* storage = TargetStorage()) UINewStorage::Show(storage);
}
