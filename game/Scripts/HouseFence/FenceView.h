#pragma once

#include "engine/scene/Component.h"
#include "sdk/Scripts/Game/IClickable.h"
#include "sdk/Scripts/Map/IMapObject.h"

class Sprite;
struct FenceTile;

// One piece of a fence in the town. A tap on it selects the whole fence.
class FenceView : public Component, public IMapObject, public IClickable {
public:
    const Sprite* Door = nullptr;
    const Sprite* Fence = nullptr;
    // None for a fence that is still being placed.
    FenceTile* Tile = nullptr;

    void Fields(FieldVisitor& fields) override;
    void OnDestroy() override;

    SceneObject* GetSceneObject() const override { return GetObject(); }
    Vector3 Size() const override { return {0.5f, 0, 0.5f}; }
    bool IsClickable() const override { return true; }
    bool IsDynamic() const override { return false; }
    void OnTap() override;

    // False when there is no picture of a gate.
    bool SetDoor() { return Show(Door); }
    void SetFence() { Show(Fence); }
    // Makes it answer taps on its cell.
    void Set();

private:
    bool Show(const Sprite* picture);
};
