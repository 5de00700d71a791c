#include "sdk/Scripts/Items/Storage.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/User/Player.h"

void Storage::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Slider", Slider)("StorageTag", StorageTag);
}

void Storage::OnWake() {
    PlayerItems* items = Player::Current()->Items;
    items->ItemUpdatedEventEnd.Add(this, [this](int, int, SceneObject*, DisplayType, bool) { Refresh(); });
    startPosition = Slider->LocalPosition();
    maxSize = Slider->LocalScale();
    TargetStorage = items->GetStorage(StorageTag)->shared_from_this();
    Refresh();
}

void Storage::Refresh() {
    int size = TargetStorage->Size();
    float fill = size > 0 ? float(TargetStorage->CurrentAmount()) / float(size) : 0;
    Vector3 scale = Slider->LocalScale();
    Slider->SetLocalScale({scale.x, fill * maxSize.y, scale.z});
    Vector3 position = Slider->LocalPosition();
    Slider->SetLocalPosition({position.x, fill * startPosition.y, position.z});
}
