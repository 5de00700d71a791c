#include "game/Models/Port/BoatBubble.h"

#include "engine/base/Fields.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/WorldText.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void BoatBubble::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("CountText", CountText)("ItemImage", ItemImage)("MyAnimation", MyAnimation);
}

void BoatBubble::OnEnabled() {
    PlayerItems::ItemsUpdatedEventGlobal.Add(this, &BoatBubble::OnItems);
    if (myItem && Player::Active()->IsCurrent()) Init();
}

void BoatBubble::OnDisabled() {
    PlayerItems::ItemsUpdatedEventGlobal.Remove(this, &BoatBubble::OnItems);
}

void BoatBubble::Init(const SharedItem& item, std::function<void()> tapped) {
    if (!Player::Active()->IsCurrent()) return SetActive(false);
    myItem = item;
    onTap = std::move(tapped);
    SetActive(true);
    Init();
}

void BoatBubble::Init() {
    int have = Player::Current()->Items->ItemCount(myItem->id());
    bool enough = have >= myItem->Count;
    ItemImage->sprite = myItem->Data()->icon;
    CountText->text = std::to_string(have) + "/" + std::to_string(myItem->Count);
    CountText->color = enough ? GoodColor : BadColor;
    MyAnimation->Play(enough ? "ClickIcoAnim" : "ClickIcoStop");
}

void BoatBubble::SetActive(bool value) {
    GetObject()->SetActive(value);
}

void BoatBubble::OnItems(Player*, int itemId, int, StatisticTag) {
    if (myItem && itemId == myItem->id()) Init();
}

void BoatBubble::OnTap() {
    if (auto tapped = onTap) tapped();
}
