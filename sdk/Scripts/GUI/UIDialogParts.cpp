#include "sdk/Scripts/GUI/UIDialogParts.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/InputField.h"
#include "engine/interface/Label.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/ItemPrefab.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Bank/GamePricing.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Items/PlayerItems.h"
#include "sdk/Scripts/Localization/Language.h"
#include "sdk/Scripts/Plugins/AdsZelmik.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Player.h"

void UIDialogText::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Text", Text);
}
void UIDialogText::Init(UIDialog&, const UIDialog::Data& data) {
    Text->text = data.Text;
}

// ---- Items ----

void UIDialogItems::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Message", Message)("Items", Items);
}

void UIDialogItems::Init(UIDialog&, const UIDialog::Data& data) {
    Message->GetObject()->SetActive(!data.Text.empty());
    Message->text = data.Text;
    Items->Clear();
    Items->GetObject()->SetActive(!data.Items.empty());
    for (const SharedItem& item : data.Items) {
        if (data.Kind == UIDialog::Kind::ItemListBuy) {
            auto* cell = Items->GetItem<BuyItemPrefab>();
            auto refresh = [cell = Ref(cell), item, onBought = data.OnPressed] {
                if (onBought) return onBought();
                if (cell) cell->Init(item, {}, StatisticTag::RECIPE, nullptr);
            };
            cell->Init(item, refresh, StatisticTag::RECIPE, nullptr);
        } else {
            Items->GetItem<ItemPrefab>()->Init(item->id(), std::to_string(item->Count));
        }
    }
}

// ---- Input ----

void UIDialogInput::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("inputField", inputField)("backgroundText", backgroundText);
}

void UIDialogInput::Init(UIDialog&, const UIDialog::Data& data) {
    backgroundText->text = data.Text;
    inputField->SetText("");
    inputField->onChange.Clear();
    if (data.OnChange) inputField->onChange.Add(this, data.OnChange);
}

void UIDialogInput::OnDisabled() {
    inputField->onChange.Clear();
}
std::string UIDialogInput::InputData() const {
    return inputField->GetText();
}

// ---- Progress ----

void UIDialogProgressbar::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Slider", Slider)("SpeedUpButton", SpeedUpButton)("SpeedUpPrice", SpeedUpPrice);
}

void UIDialogProgressbar::Init(UIDialog& owner, const UIDialog::Data& data) {
    OnDisabled();
    if (SpeedUpButton) {
        SpeedUpButton->onClick.Clear();
        SpeedUpButton->GetObject()->SetActive(false);
    }
    if (data.Kind != UIDialog::Kind::TimerProgressbar) {
        return Slider->SetWithoutAnimation(data.Current, data.Max);
    }
    currentTimer = std::make_shared<UIDialog::Data>(data);
    Slider->Tag = data.TimeTag;
    Slider->SetWithoutAnimation(Remaining(), data.Max);
    Clocks::OnTick.Add(this, &UIDialogProgressbar::Tick);
    if (SpeedUpButton && data.OnSpeedup) {
        SpeedUpButton->GetObject()->SetActive(true);
        SpeedUpButton->onClick.Add(this, [this, window = &owner] {
            // Kept here, for the action may show another dialog in this one's place. That one stays.
            int shown = window->ShownCount();
            if (auto timer = currentTimer) timer->OnSpeedup();
            if (window->ShownCount() == shown) window->Close();
        });
    }
    Tick();
}

int UIDialogProgressbar::Remaining() const {
    return int(std::max<std::int64_t>(0, currentTimer->TargetTime - Clocks::time));
}

void UIDialogProgressbar::Tick() {
    if (!currentTimer) return Clocks::OnTick.Remove(this, &UIDialogProgressbar::Tick);
    if (Remaining() != Slider->Value()) Slider->SetTarget(Remaining());
    if (SpeedUpButton && SpeedUpButton->GetObject()->IsActive() && SpeedUpPrice) {
        SpeedUpPrice->text = std::to_string(GamePricing::SpeedUpPrice(currentTimer->TargetTime));
    }
    if (Clocks::time < currentTimer->TargetTime) return;
    std::shared_ptr<UIDialog::Data> reached = std::exchange(currentTimer, nullptr);
    Clocks::OnTick.Remove(this, &UIDialogProgressbar::Tick);
    if (reached->OnTimerReached) reached->OnTimerReached();
}

void UIDialogProgressbar::OnDisabled() {
    currentTimer = nullptr;
    Clocks::OnTick.Remove(this, &UIDialogProgressbar::Tick);
}

// ---- Buttons ----

void UIDialogButton::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Button", Button)("Text", Text)("ItemPanel", ItemPanel)("ItemIcon", ItemIcon)("ItemCount",
                                                                                         ItemCount);
}

void UIDialogButton::Init(UIDialog& owner, const UIDialog::Data& data) {
    if (data.CallOnClose && data.OnPressed) {
        owner.onClose = [before = owner.onClose, action = data.OnPressed] {
            if (before) before();
            action();
        };
    }
    Button->onClick.Clear();
    Button->onClick.Add(this, owner.ExecuteAndClose(data.OnPressed));
    if (Text) Text->text = data.Text;
    const SharedItem item = data.Items.empty() ? nullptr : data.Items.front();
    if (ItemPanel) ItemPanel->SetActive(item != nullptr);
    if (!item || !ItemPanel) return;
    ItemIcon->sprite = item->Data() ? item->Data()->icon : nullptr;
    ItemCount->text = std::to_string(item->Count);
}

void UIDialogVideo::Fields(FieldVisitor& fields) {
    UIDialogPart::Fields(fields);
    fields("Icon", Icon)("CountText", CountText)("WatchButton", WatchButton)("Panel", Panel);
}

void UIDialogVideo::Init(UIDialog& owner, const UIDialog::Data& data) {
    const SharedItem& item = data.Items.front();
    Icon->sprite = item->Data() ? item->Data()->icon : nullptr;
    CountText->text = "x" + std::to_string(item->Count);
    // Another dialog may have taken this one's place by the end of the video.
    WatchButton->onClick.Clear();
    WatchButton->onClick.Add(
        this, [owner = Ref(&owner), shown = owner.ShownCount(), item, action = data.OnPressed, this] {
            Panel->SetActive(false);
            AdsZelmik::ShowRewardVideo(
                [=](bool isWatched) {
                    if (isWatched) {
                        Player::Current()->Items->AddItem(item, nullptr, StatisticTag::PROMO,
                                                          ProcessMethod::NoCheck, DisplayType::Popup);
                        if (action) action();
                    } else {
                        SoaringText::instance()->Init(Language::Get("ads_skipped"));
                    }
                    if (owner && owner->IsOpened() && owner->ShownCount() == shown) owner->Close();
                },
                AdTag::item_craft.Value);
        });
    Panel->SetActive(item->id() != Item::CoinID() && AdsZelmik::RewardVideoReady(AdTag::item_craft));
}
