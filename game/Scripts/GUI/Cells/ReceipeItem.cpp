#include "game/Scripts/GUI/Cells/ReceipeItem.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/UIReceipeHint.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntityBase.h"
#include "sdk/Scripts/GUI/GUIManager.h"

void ReceipeItem::Fields(FieldVisitor& fields) {
    DragItemPrefab::Fields(fields);
    fields("lockImage", lockImage)("decor", decor)("sowItemAnim", sowItemAnim);
    fields("sowItemDragAnim", sowItemDragAnim);
}

void ReceipeItem::OnEnabled() {
    DragItemPrefab::OnEnabled();
    if (sowItemAnim || sowItemDragAnim) StartRoutine(this, WakeLater());
}

void ReceipeItem::SetSpeed(float speed) {
    if (sowItemAnim) sowItemAnim->speed = speed;
    if (sowItemDragAnim) sowItemDragAnim->speed = speed;
}

// One after another.
Routine ReceipeItem::WakeLater() {
    SetSpeed(0);
    co_await NextFrame();
    float place = float(GetObject()->SiblingIndex());
    co_await Seconds(0.12f * place - 0.01f * place * place);
    SetSpeed(1);
}

void ReceipeItem::Play(const char* state) {
    if (sowItemAnim) sowItemAnim->CrossFade(state, 0);
    if (sowItemDragAnim) sowItemDragAnim->CrossFade(state, 0);
}

void ReceipeItem::Init(const Sprite* basket, const EntityBase* entity, const Recipe& recipe, bool active,
                       int itemId, bool isHinted) {
    Play("Stop");
    receipeCraftData = recipe;
    EntityCategory kind = entity->EntityData()->Category();
    bool isCounted = active && (kind == EntityCategory::Garbage || kind == EntityCategory::Farm ||
                                kind == EntityCategory::Clicker || kind == EntityCategory::Plant);
    DragItemPrefab::Init(basket, kind, isCounted, active, itemId, isHinted);
    SetStartPosition();
}

void ReceipeItem::ShowHint() {
    if (!showHint) return;
    switch (category) {
        case EntityCategory::None:
        case EntityCategory::House:
        case EntityCategory::Factory:
        case EntityCategory::Farm:
        case EntityCategory::Administration:
            if (auto* hint = GUIManager::GetWindow<UIReceipeHint>()) hint->Init(receipeCraftData.get());
            break;
        default:
            DragItemPrefab::ShowHint();
    }
}

void ReceipeItem::HideHint() {
    WindowBase::Close<UIReceipeHint>();
    DragItemPrefab::HideHint();
}

void ReceipeItem::Discolor(bool isColored) {
    if (lockImage) lockImage->SetActive(!isColored);
    if (decor) decor->SetActive(isColored);
    DragItemPrefab::Discolor(isColored);
}

void ReceipeItem::OnBeginDrag(PointerEvent& event) {
    if (CanDrag() && showCount) {
        ActiveBG(false);
        Play("Play");
    }
    DragItemPrefab::OnBeginDrag(event);
}

void ReceipeItem::CancelDrag() {
    if (IsDragged()) Play("Stop");
    DragItemPrefab::CancelDrag();
}
