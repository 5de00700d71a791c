#include "game/Scripts/GUI/Windows/Storage/UINewStorage.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/interface/Button.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/UIValueSlider.h"
#include "game/Scripts/GUI/Windows/Storage/StorageItem.h"
#include "game/Scripts/GUI/Windows/Storage/UILoadGoods.h"
#include "game/Scripts/GUI/Windows/Trader/UINewFestivalInterface.h"
#include "sdk/Examples/Database/EntityData.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityModeSwitcher.h"
#include "sdk/Scripts/GUI/GUIList.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/TabItem.h"
#include "sdk/Scripts/Items/PlayerItemsStorage.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/User/Player.h"

void UINewStorage::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("extendButton", extendButton)("items", items)("tabs", tabs);
    fields("progressBar", progressBar)("leftButton", leftButton)("rightButton", rightButton);
    fields("storeName", storeName)("storeIcon", storeIcon)("tabImagesStart", tabImagesStart);
    fields("tabImagesEnd", tabImagesEnd)("tabImageMid", tabImageMid)("storeModeSwitch", storeModeSwitch);
    fields("loadGoodsWindow", loadGoodsWindow)("Categories", Categories);
}

void UINewStorage::OnWake() {
    WindowBase::OnWake();
    for (StorageCategories& category : Categories) {
        for (StorageCategories::Filter& filter : category.Filters) filter.Limit();
    }
    extendButton->onClick.Add(this, &UINewStorage::ExtendStorage);
    closeButton->onClick.Add(this, [this] { Close(); });
    storeModeSwitch->Refresh();
}

void UINewStorage::OnEnabled() {
    WindowBase::OnEnabled();
    TabItem::onClick.Add(this, &UINewStorage::OnTabClick);
    Storage::OnStorageUpdate.Add(this, &UINewStorage::OnStorageUpdate);
}

void UINewStorage::OnDisabled() {
    TabItem::onClick.Remove(this, &UINewStorage::OnTabClick);
    Storage::OnStorageUpdate.Remove(this, &UINewStorage::OnStorageUpdate);
    WindowBase::OnDisabled();
}

// ---- Opening and closing ----

UINewStorage* UINewStorage::Show(Storage* storage) {
    auto* window = GUIManager::GetWindow<UINewStorage>();
    if (!window) return nullptr;
    target = storage ? storage : Player::Current()->Items->GetStorage();
    if (window->IsOpened()) {
        window->SetMode(StorageMode::Browsing);
        window->ShowStorage();
    } else if (!window->Open()) {
        target = nullptr;
    }
    return window;
}

bool UINewStorage::Open(EntityBase* entity) {
    Show(Player::Current()->Items->GetStorage(entity->EntityData()->name));
    return IsOpened();
}

UINewStorage::Action UINewStorage::WayBack() {
    // Who was choosing goods goes on at the trader's.
    if (mode == StorageMode::Selecting) return UINewFestivalInterface::Instance()->WayBack();
    return [storage = TargetStorage()] { Show(storage); };
}

UINewStorage* UINewStorage::GetItem(const SharedItem& item, Action onSelected, Action onCanceled,
                                    ItemLimiter itemLimiter, PriceCalculator priceCalculator,
                                    LoadedCount loadedCount) {
    UINewStorage* window = Show(Player::Current()->Items->GetStorage(item->id()));
    if (!window || !window->IsOpened()) return window;
    window->SetMode(StorageMode::Selecting);
    window->loadGoodsWindow->Init(item, std::move(onSelected), std::move(onCanceled), std::move(itemLimiter),
                                  std::move(priceCalculator), std::move(loadedCount));
    // Its cells offer nothing for sale now.
    window->FillItems();
    return window;
}

void UINewStorage::SetMode(StorageMode value) {
    mode = value;
    storeModeSwitch->SetMode(int(value));
}

void UINewStorage::OnOpen() {
    WindowBase::OnOpen();
    leftButton->onClick.Add(this, [this] { SwitchStorage(StorageIndex() - 1); });
    rightButton->onClick.Add(this, [this] { SwitchStorage(StorageIndex() + 1); });
    ShowStorage();
}

void UINewStorage::ShowStorage() {
    storeIcon->sprite = target->StorageIcon;
    storeName->text = target->StorageName;
    extendButton->GetObject()->SetActive(true);
    int start = lastFill.try_emplace(target, target->CurrentAmount()).first->second;
    progressBar->SetWithoutAnimation(target->Size() > 0 ? start : 0, target->Size());
    ChangeCategory(nullptr);
    ShowFillAnimation(start, target->CurrentAmount());
    RefreshStorageSwitchButtons();
}

void UINewStorage::OnClose() {
    SetMode(StorageMode::Browsing);
    loadItemRoutine.Stop();
    animRoutine.Stop();
    if (target) lastFill[target] = target->CurrentAmount();
    target = nullptr;
    leftButton->onClick.Clear();
    rightButton->onClick.Clear();
    WindowBase::OnClose();
}

void UINewStorage::OnAnimatorFinish() {
    items->Clear();
}

void UINewStorage::ExtendStorage() {
    Storage* shown = target;
    GUIManager::KeepWork([this, shown] {
        Close();
        Player::Current()->Items->ExtendStorage(shown);
    });
}

// ---- Several storages ----

int UINewStorage::StorageIndex() const {
    const auto& storages = Player::Current()->Items->Storages;
    auto found = std::ranges::find_if(storages, [](const auto& storage) { return storage.get() == target; });
    return int(found - storages.begin());
}

void UINewStorage::SwitchStorage(int number) {
    const auto& storages = Player::Current()->Items->Storages;
    if (number < 0 || number >= int(storages.size())) return;
    lastFill[target] = target->CurrentAmount();
    target = storages[std::size_t(number)].get();
    ShowStorage();
}

void UINewStorage::RefreshStorageSwitchButtons() {
    int index = StorageIndex();
    bool isSecond = index > 0;
    leftButton->GetObject()->SetActive(isSecond);
    rightButton->GetObject()->SetActive(index + 1 < int(Player::Current()->Items->Storages.size()));
    storeIcon->GetObject()->GetParent()->SetLocalPosition({isSecond ? 140.0f : -140.0f, 0, 0});
}

// ---- Tabs ----

void UINewStorage::ChangeCategory(const StorageCategories* category) {
    if (!category) {
        auto first = std::ranges::find_if(
            Categories, [](const StorageCategories& each) { return each.Matches(*target); });
        category = first == Categories.end() ? nullptr : &*first;
    }
    currentCategory = category;
    FillTabs(category ? int(category - Categories.data()) : -1);
    FillItems();
}

void UINewStorage::OnTabClick(int number) {
    // Other windows have tabs too.
    if (IsOpened() && number >= 0 && number < int(Categories.size())) {
        ChangeCategory(&Categories[std::size_t(number)]);
    }
}

void UINewStorage::FillTabs(int selected) {
    tabs->Clear();
    // In a hidden row no tab could show whether it is chosen.
    tabs->GetObject()->SetActive(true);
    std::vector<TabItem*> shown;
    for (int i = 0; i < int(Categories.size()); ++i) {
        const StorageCategories& category = Categories[std::size_t(i)];
        if (!category.Matches(*target)) continue;
        auto tab = tabs->Cell<TabItem>(int(shown.size()));
        tab->Init(category.Icon, category.Name, i == selected, i);
        shown.push_back(tab);
    }
    for (int i = 0; i < int(shown.size()); ++i) {
        const Sprite* picture = TabImage(i, int(shown.size()));
        if (picture) shown[std::size_t(i)]->tabImage->sprite = picture;
    }
    tabs->GetObject()->SetActive(shown.size() > 1);
}

// The row begins and ends with pictures of its own.
const Sprite* UINewStorage::TabImage(int tab, int count) const {
    auto at = [this](const std::vector<const Sprite*>& sprites, int index) {
        return index < int(sprites.size()) ? sprites[std::size_t(index)] : tabImageMid;
    };
    if (tab < count / 2) return at(tabImagesStart, tab);
    if (tab < (count + 1) / 2) return tabImageMid;
    return at(tabImagesEnd, count - 1 - tab);
}

// ---- Cells ----

void UINewStorage::FillItems() {
    items->Clear();
    loadItemRoutine.Stop();
    if (!currentCategory) return;
    // During a visit the own town stays as it was left: a building that is sold then would come back.
    const bool isAtHome = Player::Active() == Player::Current();
    std::vector<const EntityData*> buildings;
    for (const EntityData* row : Player::Current()->Entities->GetEntitiesInStorage()) {
        if (isAtHome && currentCategory->Takes(row)) Extensions::AddOnce(buildings, row);
    }
    ItemList stacks;
    for (const SharedItem& item : target->Items) {
        if (item->Count > 0 && item->Data() && currentCategory->Takes(item->Data())) stacks.push_back(item);
    }
    loadItemRoutine = StartRoutine(this, LoadItems(std::move(buildings), std::move(stacks)));
}

Routine UINewStorage::LoadItems(std::vector<const EntityData*> buildings, ItemList stacks) {
    int cell = 0;
    for (const EntityData* row : buildings) {
        items->Cell<StorageItem>(cell++)->Init(row);
        co_await NextFrame();
    }
    for (const SharedItem& item : stacks) {
        items->Cell<StorageItem>(cell++)->Init(item);
        co_await Seconds(0.01f / (float(stacks.size()) * 10));
    }
}

// ---- The bar ----

void UINewStorage::ShowFillAnimation(int from, int to) {
    animRoutine.Stop();
    if (from != to) animRoutine = StartRoutine(this, Fill(from, to));
}

Routine UINewStorage::Fill(int from, int to) {
    float length = std::min(float(std::abs(to - from)) * 0.2f, 2.0f);
    int capacity = target->Size();
    for (float time = 0; time < length; time += Time::Delta()) {
        float value = Easing::easeInOutCirc(float(from), float(to), time / length);
        progressBar->SetWithoutAnimation(RoundEven<int>(value), capacity);
        co_await NextFrame();
    }
    progressBar->SetWithoutAnimation(to, capacity);
}

void UINewStorage::ShowUpdateAnimation(int from, int to) {
    animRoutine.Stop();
    animRoutine = StartRoutine(this, Grow(from, to));
}

Routine UINewStorage::Grow(int from, int to) {
    int amount = target->CurrentAmount();
    for (float time = 0; time < 3; time += Time::Delta()) {
        float value = Easing::easeInOutCirc(float(from), float(to), time / 3);
        progressBar->SetWithoutAnimation(amount, RoundEven<int>(value));
        co_await NextFrame();
    }
    progressBar->SetWithoutAnimation(amount, to);
}

void UINewStorage::OnStorageUpdate(Storage* storage, MapObject*) {
    if (IsOpened() && storage == target)
        ShowUpdateAnimation(storage->Size() - storage->bonusSize, storage->Size());
}
