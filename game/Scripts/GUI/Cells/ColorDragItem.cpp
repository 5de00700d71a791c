#include "game/Scripts/GUI/Cells/ColorDragItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/scene/SceneObject.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void ColorDragItem::Fields(FieldVisitor& fields) {
    DragItemPrefab::Fields(fields);
    fields("ruby", ruby);
}

void ColorDragItem::ShowOwned(int id) {
    bool isOwned = Player::Current()->Items->ItemCount(id) > 0;
    Discolor(isOwned);
    ruby->GetObject()->SetActive(!isOwned);
}

void ColorDragItem::Init(int id) {
    myId = id;
    DragItemPrefab::Init(id);
    ShowOwned(id);
}

void ColorDragItem::Init(int id, int count, int need, bool isCounted) {
    ShowOwned(id);
    DragItemPrefab::Init(id, count, need, isCounted);
}
