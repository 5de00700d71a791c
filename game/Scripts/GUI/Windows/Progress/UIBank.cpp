#include "game/Scripts/GUI/Windows/Progress/UIBank.h"

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/SpriteToggle.h"
#include "sdk/Examples/Database/ItemDatabase.h"
#include "sdk/Scripts/Bank/Bank.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/Items/Item.h"

void UIBank::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("coinTab", coinTab)("gemTab", gemTab)("items", items);
    fields("titleText", titleText);
}

void UIBank::OnWake() {
    WindowBase::OnWake();
    current.TakeLatest(this);
    closeButton->onClick.Add(this, [this] { Close(); });
    coinTab->GetComponent<Button>()->onClick.Add(this, [this] { ShowItems(false); });
    gemTab->GetComponent<Button>()->onClick.Add(this, [this] { ShowItems(true); });
}

void UIBank::ShowPage(int itemId, StatisticTag tag) {
    UIBank* window = current;
    // Where it may not open it must not show either.
    if (!window || (!window->IsOpened() && !static_cast<WindowBase*>(window)->Open())) return;
    statisticTag = tag;
    if (itemId == Item::CoinID() || itemId == Item::GemId()) window->ShowItems(itemId == Item::GemId());
}

void UIBank::OnOpen() {
    WindowBase::OnOpen();
    ShowItems(isGemPage);
}

void UIBank::ShowItems(bool isGems) {
    isGemPage = isGems;
    coinTab->SetActive(!isGems);
    gemTab->SetActive(isGems);
    titleText->text = Extensions::Localize(isGems ? "buy_gem" : "buy_coin");
    items->Clear();
    const ItemData* currency = ItemDatabase::instance()->Item(isGems ? Item::GemId() : Item::CoinID());
    int cell = 0;
    for (const VirtualGood* good : BankBundles::Catalogue()) {
        if (good->id != currency->id) continue;
        static_cast<BankItem*>(items->getElement(cell++))->Init(good, currency->icon, currency->icon);
    }
}

void BankItem::Fields(FieldVisitor& fields) {
    GUIItem::Fields(fields);
    fields("typeImage", typeImage)("itemImage", itemImage)("badge", badge)("countText", countText);
    fields("priceText", priceText)("button", button);
}

void BankItem::OnWake() {
    button->onClick.Add(this, &BankItem::OnClick);
}

void BankItem::Init(const VirtualGood* bundle, const Sprite* type, const Sprite* picture) {
    good = bundle;
    typeImage->sprite = type;
    itemImage->sprite = picture;
    countText->text = std::to_string(good->amount());
    priceText->text = good->price();
    if (badge) badge->SetActive(good->showBanner != bankPromoIcons::NONE);
}

void BankItem::OnClick() {
    Bank::Buy(good);
}
