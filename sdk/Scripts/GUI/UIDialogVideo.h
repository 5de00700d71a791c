#pragma once

#include <functional>

#include "sdk/Scripts/GUI/UIDialogPart.h"
#include "sdk/Scripts/Items/Item.h"

class Button;
class Image;
class Label;

// Offers an item for a video. Nothing shows while no video is ready.
class UIDialogVideo : public UIDialogPart {
public:
    Ref<Image> Icon;
    Ref<Label> CountText;
    Ref<Button> WatchButton;
    Ref<SceneObject> Panel;

    void Fields(FieldVisitor& fields) override;
    void Init(const SharedItem& item, const std::function<void()>& onWatched);
};
