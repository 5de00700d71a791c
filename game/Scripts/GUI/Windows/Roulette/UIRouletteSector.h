#pragma once

#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "sdk/Scripts/Items/Item.h"

class Image;
class Label;

// One prize on the wheel.
class UIRouletteSector : public Component {
public:
    Ref<Image> icon;
    Ref<Label> text;
    SharedItem myItem;

    // The one under the pointer.
    static Ref<UIRouletteSector> CurrentlySelected() { return currentlySelected; }
    void Select() { currentlySelected = this; }

    void Fields(FieldVisitor& fields) override;
    void Init(const SharedItem& prize);

private:
    inline static Static<Ref<UIRouletteSector>> currentlySelected;
};
