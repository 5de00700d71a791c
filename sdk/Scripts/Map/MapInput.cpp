#include "engine/base/Log.h"
#include "sdk/Scripts/Map/Map.h"

// What the map hangs onto the camera, which reads the fingers.

void Map::ListenToRelease() {
    Pending("GameCamera::onDragEnd");
}

void Map::SetCameraHooks() {
    Pending("GameCamera::onLongPressStart");
    Pending("GameCamera::onEmptySpaceClick");
}

void Map::ListenToDrags() {
    Pending("GameCamera::onTryObjectDrag");
}

void Map::StopListeningToDrags() {}

void Map::GiveToFinger(MapObject*) {
    Pending("GameCamera::GrabMapObject");
}

bool Map::IsUnderFinger(const MapObject*) const {
    Pending("GameCamera::GetScreenPointObjects");
    return true;
}
