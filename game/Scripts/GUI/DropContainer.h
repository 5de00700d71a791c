#pragma once

#include "engine/base/Static.h"
#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/Items/Enumerations.h"

class ItemData;
class Player;
class SceneObject;

// Shows every change of the player's items, as the change and the item's category ask for.
class DropContainer : public Component {
public:
    // What hops over the ground: a picture, and whatever else belongs to it.
    Ref<SceneObject> DropItemPrefab;

    static Ref<DropContainer> Instance() { return current; }

    // ---- Where something is. None means the pointer ----
    // On the screen, in pixels from the bottom left.
    static Vector3 GetScreenPoint(const SceneObject* object);
    // Before the town's camera, in front of the object.
    static Vector3 GetCameraPoint(const SceneObject* object) {
        return GetCameraPoint(GetScreenPoint(object));
    }
    static Vector3 GetCameraPoint(const Vector3& screenPoint);
    // In the world; widgets are before the camera.
    static Vector3 GetPoint(const SceneObject* object);
    // In the world; widgets are on the ground that they cover.
    static Vector3 GetWorldPoint(const SceneObject* object);

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    void OnItemUpdate(int id, int count, SceneObject* object, DisplayType type, bool isFirst);
    void Use(int id, int count, SceneObject* object);
    void Drop(int id, int count, SceneObject* object);
    // The active player changed less than 2 seconds ago.
    bool Check() const;

private:
    void PlayerOnOnActiveChanged(Player* player);
    void DropOnMap(const ItemData& item, int count, SceneObject* object);
    void MakeDrop(const ItemData& item, int partSize, float scale, const Vector3& position);
    Routine DropAnimation(Ref<SceneObject> trans, const ItemData* item, int partSize);

    inline static ::Instance<DropContainer> current;
    double time = 0;
};
