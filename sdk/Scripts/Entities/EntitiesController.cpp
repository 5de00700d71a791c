#include "sdk/Scripts/Entities/EntitiesController.h"

#include "engine/base/Log.h"

Event<EntitiesController*> EntitiesController::OnLoaded;

void EntitiesController::Fields(FieldVisitor& fields) {
    PlayerStored::Fields(fields);
}
void EntitiesController::Awake() {}
void EntitiesController::OnEnable() {}
void EntitiesController::Update() {}
void EntitiesController::OnDisable() {}
void EntitiesController::OnDestroy() {}
void EntitiesController::OnDeactivated() {}
JsonObject EntitiesController::Serialize() {
    return readSection;
}
void EntitiesController::BeforeDeserialize() {}
void EntitiesController::Deserialize(const JsonObject& section) {
    Pending("EntitiesController::Deserialize");
    readSection = section ? section : JsonObject();
}
