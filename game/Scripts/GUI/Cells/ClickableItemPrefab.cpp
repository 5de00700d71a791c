#include "game/Scripts/GUI/Cells/ClickableItemPrefab.h"

#include "engine/base/Fields.h"
#include "engine/device/Audio.h"
#include "engine/interface/Image.h"
#include "engine/motion/TweenScale.h"
#include "engine/scene/SceneObject.h"
#include "game/Scripts/GUI/Windows/UIItemHInt.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/User/Player.h"

void ClickableItemPrefab::Fields(FieldVisitor& fields) {
    ItemPrefab::Fields(fields);
    fields("iconScaleTweener", iconScaleTweener);
}

void ClickableItemPrefab::OnWake() {
    ItemPrefab::OnWake();
    if (!iconScaleTweener) {
        iconScaleTweener = Tween::Of<TweenScale>(image->GetObject());
        iconScaleTweener->to = iconScaleTweener->from * 1.2f;
    }
    iconScaleTweener->method = TweenMethod::EaseInOut;
    iconScaleTweener->duration = 0.25f;
    iconScaleTweener->onFinished.Add(this, [this] {
        if (iconScaleTweener->Factor() >= 1) iconScaleTweener->PlayReverse();
    });
}

void ClickableItemPrefab::Init(int id, int count, int need, bool) {
    myId = id;
    showHint = true;
    ItemPrefab::Init(id);
    ShowNeed(count, need);
}

void ClickableItemPrefab::Init(const SharedItem& component) {
    ItemPrefab::Init(component);
    myId = component->id();
    showHint = true;
}

void ClickableItemPrefab::Init(int id, const std::string& count) {
    ItemPrefab::Init(id, count);
    myId = id;
    showHint = true;
}

void ClickableItemPrefab::Init(const ItemData* item, const Color& color, const std::string& text) {
    myId = item ? item->id : -1;
    ItemPrefab::Init(item ? item->icon : nullptr, color, text);
}

void ClickableItemPrefab::OnPointerDown(PointerEvent&) {
    iconScaleTweener->ResetToBeginning();
    iconScaleTweener->PlayForward();
    ShowHint();
    Audio::Play("tap");
}

void ClickableItemPrefab::MinIcon() {
    iconScaleTweener->SetEnabled(false);
    image->GetObject()->SetLocalScale(Vector3::One());
}

void ClickableItemPrefab::ShowHint() {
    if (!showHint) return;
    auto* hint = GUIManager::GetWindow<UIItemHInt>();
    if (!hint) return;
    if (!isItem) {
        hint->Init(EntityDatabase::instance()->Item(myId));
    } else if (myId != Player::Current()->Items->Coins()->id()) {
        hint->Init(Item::Make(myId, 0));
    }
}

void ClickableItemPrefab::HideHint() {
    WindowBase::Close<UIItemHInt>();
}
