#include "game/Scripts/GUI/Windows/Progress/SnowSwipeAnimManager.h"

#include "engine/base/Fields.h"
#include "engine/interface/Label.h"

void SnowSwipeAnimManager::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("storageCount", storageCount);
    fields.Method("InitCount", this, &SnowSwipeAnimManager::InitCount);
    fields.Method("IncrementCount", this, &SnowSwipeAnimManager::IncrementCount);
    fields.Method("IncrementMultCount", this, &SnowSwipeAnimManager::IncrementMultCount);
}

void SnowSwipeAnimManager::InitCount() {
    storageCount->text = "44/80";
}

void SnowSwipeAnimManager::IncrementCount() {
    storageCount->text = "45/80";
}

void SnowSwipeAnimManager::IncrementMultCount() {
    storageCount->text = "48/80";
}
