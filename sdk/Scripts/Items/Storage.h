#pragma once

#include <memory>
#include <string>

#include "engine/base/Vector3.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"

// Shows how full one of the current player's storages is by stretching a bar.
class Storage : public Component {
public:
    Ref<SceneObject> Slider;
    // None shows the first storage.
    std::string StorageTag;
    std::shared_ptr<PlayerItems::Storage> TargetStorage;

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

private:
    void Refresh();

    // Of the bar when the storage is full.
    Vector3 startPosition;
    Vector3 maxSize;
};
