#include "sdk/Scripts/Items/PlayerItems.h"

#include "engine/base/Log.h"

Event<int, int, SceneObject*, StatisticTag> PlayerItems::OnGlobalItemsUpdate;
Event<::Player*, int, int, StatisticTag> PlayerItems::ItemsUpdatedEventGlobal;
Event<::Player*, int, int, SceneObject*, DisplayType, bool> PlayerItems::ItemUpdatedEventEndGlobal;
Event<const VirtualGood*> PlayerItems::OnGlobalPurchased;

namespace {
JsonObject readSection;
}

PlayerItems::PlayerItems() = default;
void PlayerItems::Fields(FieldVisitor& fields) {
    PlayerStored::Fields(fields);
}
void PlayerItems::Awake() {}
void PlayerItems::Start() {}
JsonObject PlayerItems::Serialize() {
    return readSection;
}
void PlayerItems::BeforeDeserialize() {}
void PlayerItems::Deserialize(const JsonObject& section) {
    Pending("PlayerItems::Deserialize");
    readSection = section ? section : JsonObject();
}
