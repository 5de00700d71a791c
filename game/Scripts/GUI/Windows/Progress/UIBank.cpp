#include "game/Scripts/GUI/Windows/Progress/UIBank.h"

#include <algorithm>

#include "engine/base/Fields.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Windows/Progress/BankItem.h"
#include "sdk/Scripts/Bank/StoreService.h"
#include "sdk/Scripts/Bank/VirtualGood.h"
#include "sdk/Scripts/Config/BankBundles.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Items/Item.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"

void UIBank::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("coinTabButton", coinTabButton)("gemTabButton", gemTabButton);
    fields("coinsItems", coinsItems)("gemsItems", gemsItems)("titleText", titleText);
    fields("noStore", noStore);
    fields("typeSprite", typeSprite)("coinImageSprites", coinImageSprites);
    fields("gemImageSprites", gemImageSprites)("badges", badges);
}

void UIBank::OnWake() {
    instance.TakeLatest(this);
    WindowBase::OnWake();
}

void UIBank::ShowPage(int itemId, StatisticTag tag) {
    UIBank* window = instance;
    if (!window) return;
    statisticTag = tag;
    if (itemId == Item::CoinID() || itemId == Item::GemId()) window->isGemPage = itemId == Item::GemId();
    if (window->IsOpened()) {
        window->ShowItems(window->isGemPage);
    } else {
        GUIManager::KeepWork([window] { window->Open(); });
    }
}

void UIBank::OnOpen() {
    closeButton->onClick.Add(this, [this] { Close(); });
    coinTabButton->onClick.Add(this, &UIBank::ShowCoinItems);
    gemTabButton->onClick.Add(this, &UIBank::ShowGemItems);
    noStore->SetActive(!StoreService::Get());
    ShowItems(isGemPage);
}

void UIBank::OnClose() {
    for (const Ref<Button>& button : {closeButton, coinTabButton, gemTabButton}) button->onClick.Clear();
}

void UIBank::ShowItems(bool areGems) {
    isGemPage = areGems;
    coinTabButton->GetComponent<Animator>()->Play(areGems ? "Pressed" : "Normal");
    gemTabButton->GetComponent<Animator>()->Play(areGems ? "Normal" : "Pressed");
    LoadItems(areGems ? gemsItems : coinsItems, areGems ? "gems" : "coins");
    titleText->text = Extensions::Localize(areGems ? gemLocaleKey : coinLocaleKey);
}

void UIBank::LoadItems(GUIList* list, const std::string& page) {
    std::vector<Ref<VirtualGood>> goods = BankBundles::list();
    std::erase_if(goods, [&](const Ref<VirtualGood>& good) { return good->page != page; });
    filling.Stop();
    for (const Ref<GUIList>& other : {coinsItems, gemsItems}) {
        other->Clear();
        other->GetObject()->SetActive(other == list);
    }
    filling = StartRoutine(this, Fill(list, std::move(goods)));
}

Routine UIBank::Fill(Ref<GUIList> list, std::vector<Ref<VirtualGood>> goods) {
    if (goods.empty()) co_return;
    const bool areGems = goods.front()->id != Item::CoinID();
    const std::vector<const Sprite*>& pictures = areGems ? gemImageSprites : coinImageSprites;
    for (std::size_t i = 0; i < goods.size(); ++i) {
        const VirtualGood& good = *goods[i];
        // A page may have grown beyond its pictures.
        const Sprite* picture = pictures.empty() ? nullptr : pictures[std::min(i, pictures.size() - 1)];
        const auto praise = std::size_t(good.showBanner);
        list->Cell<BankItem>(int(i))->Init(0, &good, typeSprite.at(areGems), picture,
                                           praise < badges.size() ? badges[praise].Get() : nullptr,
                                           good.price(), good.amount());
        co_await Seconds(0.01 / double(goods.size()));
    }
}
