#include "game/Scripts/HouseFence/FenceView.h"

#include "engine/base/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "game/Scripts/HouseFence/HouseFenceBuilder.h"
#include "sdk/Scripts/Map/MapSimple.h"

void FenceView::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields("Door", Door)("Fence", Fence);
}

void FenceView::OnDestroy() {
    if (MapSimple::instance()) MapSimple::instance()->ObjectRemove(this);
}

void FenceView::OnTap() {
    if (HouseFenceBuilder::Instance()) HouseFenceBuilder::Instance()->OnClick(this);
}

void FenceView::Set() {
    // Below whatever else is on the cell.
    if (MapSimple::instance()) MapSimple::instance()->ObjectPut(this, Tile->Node->position, -1);
}

bool FenceView::Show(const Sprite* picture) {
    if (!picture) return false;
    if (auto renderer = GetObject()->GetComponentInChildren<SpriteRenderer>(true)) renderer->sprite = picture;
    return true;
}
