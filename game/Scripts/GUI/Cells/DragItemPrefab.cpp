#include "game/Scripts/GUI/Cells/DragItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/interface/RectangleNode.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"
#include "engine/view/Sprite.h"
#include "engine/view/View.h"
#include "game/Scripts/GUI/SpriteToggle.h"
#include "game/Scripts/GUI/UIEventManager.h"
#include "game/Tovrana/Entities/Behaviours/EntityFarm.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/GUI/WindowBase.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void DragItemPrefab::Fields(FieldVisitor& fields) {
    ClickableItemPrefab::Fields(fields);
    fields("bg", bg)("dragParent", dragParent)("needLevelText", needLevelText)("Active", Active);
    fields("Draggable", Draggable);
}

void DragItemPrefab::OnWake() {
    ClickableItemPrefab::OnWake();
    iconParent = image->GetObject()->GetParent();
    auto window = GetObject()->GetComponentInParent<WindowBase>();
    if (!dragParent) dragParent = window ? window->GetObject() : GetObject()->GetParent();
}

void DragItemPrefab::OnEnabled() {
    ClickableItemPrefab::OnEnabled();
    SetStartPosition();
}

// ---- What it shows ----

void DragItemPrefab::SetUp(const Sprite* picture, EntityCategory entityCategory, int itemId, bool isCounted) {
    ActionOnDrag = nullptr;
    myId = itemId;
    category = entityCategory;
    showCount = isCounted;
    if (picture) SetImage(picture);
    if (!isDrug) RectangleNode::Of(image->GetObject())->SetOwnPosition({});
    ShowCount(isCounted);
}

void DragItemPrefab::ShowCount(bool isVisible) {
    if (countText) countText->GetObject()->SetActive(isVisible);
}

void DragItemPrefab::Init(int id, int count, int need, bool isCounted) {
    ActionOnDrag = nullptr;
    Active = true;
    SetStartPosition();
    showCount = isCounted;
    ClickableItemPrefab::Init(id, count, need, isCounted);
    ShowCount(isCounted);
}

void DragItemPrefab::Init(const Sprite* basket, EntityCategory entityCategory, bool isCounted, bool active,
                          int itemId, bool isHinted) {
    SetUp(basket, entityCategory, itemId, isCounted);
    SetActive(active);
    showHint = isHinted;
    if (needLevelText) {
        needLevelText->GetObject()->SetActive(!active);
        needLevelText->text = std::to_string(itemId);
    }
    if (!isCounted) return;
    int owned = Player::Current()->Items->ItemCount(itemId);
    bool isLast = owned == 0 && category == EntityCategory::Farm && EntityFarm::IsAllSpent(itemId);
    countText->text = std::to_string(isLast ? 1 : owned);
    countText->color = isLast ? WarningColor : Color::White();
}

void DragItemPrefab::Init(const Sprite* basket, EntityCategory entityCategory, int itemCount, int itemId,
                          bool isCounted) {
    SetUp(basket, entityCategory, itemId, isCounted);
    SetActive(true);
    if (needLevelText) needLevelText->GetObject()->SetActive(false);
    countText->text = std::to_string(itemCount);
    ActionOnDrag = [this] { countText->text = std::to_string(Player::Current()->Items->ItemCount(myId)); };
}

void DragItemPrefab::Init(const Sprite* basket, EntityCategory entityCategory, int need, int count,
                          int itemId, bool isCounted) {
    SetUp(basket, entityCategory, itemId, isCounted);
    SetActive(true);
    if (needLevelText) needLevelText->GetObject()->SetActive(false);
    ShowNeed(count, need);
}

void DragItemPrefab::SetActive(bool isActive) {
    Active = isActive;
    Discolor(isActive);
}

void DragItemPrefab::ActiveBG(bool isVisible) {
    if (bg) bg->SetEnabled(isVisible);
}

void DragItemPrefab::Discolor(bool isColored) {
    Material* material = isColored ? nullptr : Materials::Get(MaterialType::Grayscale);
    image->material = material;
    if (!bg) return;
    bg->material = material;
    if (auto toggle = bg->GetComponent<SpriteToggle>()) toggle->SetActive(isColored);
}

// ---- In the hand ----

void DragItemPrefab::SetStartPosition() {
    isDrug = false;
    ActiveBG(true);
    SceneObject* icon = image->GetObject();
    icon->SetParent(iconParent, Keep::Local);
    icon->SetSiblingIndex(1);
    icon->SetLocalScale(Vector3::One());
    RectangleNode::Of(icon)->SetOwnPosition({});
}

void DragItemPrefab::MoveTo(Vector2 screenPoint) {
    RectangleNode* shape = RectangleNode::Of(image->GetObject());
    RectangleNode* holder = RectangleNode::Of(dragParent);
    Vector2 point = holder->Frame().FromScreen(screenPoint);
    shape->SetOwnPosition(shape->OwnPosition() + point - shape->LocalPlace());
}

void DragItemPrefab::OnBeginDrag(PointerEvent& event) {
    if (!CanDrag()) return;
    HideHint();
    ShowCount(false);
    isDrug = true;
    image->GetObject()->SetParent(dragParent, Keep::Local);
    MoveTo(event.position);
    UIEventManager::onReciepeDragStart(myId);
}

void DragItemPrefab::OnDrag(PointerEvent& event) {
    if (!isDrug) return;
    image->GetObject()->SetSiblingIndex(dragParent->ChildCount());
    MoveTo(event.position);
    if (ActionOnDrag) ActionOnDrag();
}

void DragItemPrefab::CancelDrag() {
    if (!isDrug) return;
    ShowCount(showCount);
    SetStartPosition();
}

void DragItemPrefab::OnEndDrag(PointerEvent& event) {
    if (!isDrug) return;
    int id = myId;
    bool isCanceled = (event.position - event.pressPosition).Length() < View::Scaled(cancelDistance);
    CancelDrag();
    UIEventManager::onReciepeDragEnd(id, isCanceled);
    UIEventManager::onAfterReciepeDragEnd(id, isCanceled);
}
