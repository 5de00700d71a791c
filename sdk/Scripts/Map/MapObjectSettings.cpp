#include "sdk/Scripts/Map/MapObjectSettings.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Map/MapObject.h"

void MapObjectSettings::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Draggable", Draggable);
}

void MapObjectSettings::Start() {
    if (auto target = GetComponent<MapObject>()) {
        target->Draggable = Draggable;
    } else {
        Log::Error("MapObject not found. Too bad");
    }
    Destroy(this);
}
