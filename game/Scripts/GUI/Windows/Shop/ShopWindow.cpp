#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"

#include <map>
#include <utility>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/interface/Button.h"
#include "engine/interface/Label.h"
#include "engine/interface/ScrollView.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Sprite.h"
#include "game/Scripts/GUI/Windows/Shop/ShopItem.h"
#include "game/Scripts/GUI/Windows/Shop/ShopSubCategoryItem.h"
#include "sdk/Examples/Database/EntityDatabase.h"
#include "sdk/Scripts/Entities/EntityHelper.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/GroupLayoutPool.h"
#include "sdk/Scripts/GUI/PooledScrollPanel.h"
#include "sdk/Scripts/GUI/TabItem.h"
#include "sdk/Scripts/Tools/CollectionExtensions.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

void ShopWindow::Fields(FieldVisitor& fields) {
    WindowBase::Fields(fields);
    fields("closeButton", closeButton)("tabs", tabs)("items", items)("priceImages", priceImages);
    fields("newInShopCountText", newInShopCountText)("titleText", titleText)("scroller", scroller);
    fields("subCategorySwitcher", subCategorySwitcher)("Categories", Categories);
}

void ShopWindow::OnWake() {
    WindowBase::OnWake();
    current.TakeLatest(this);
    BuildCategories();
    scroller->onChange.Add(this, &ShopWindow::OnScrolled);
    items->OnItemShow.Add(this, &ShopWindow::OnItemShow);
    items->OnItemHide.Add(this, &ShopWindow::OnItemHide);
}

void ShopWindow::BuildCategories() {
    for (ShopCategory& category : Categories) {
        EntityDatabase::Rows sold = EntityDatabase::instance()->GetByCategory(category.Category);
        std::erase_if(sold, [](const EntityData* row) { return row->shopPacks.empty(); });
        if (sold.empty()) continue;
        category.name = std::string(NameOf(category.Category.front()));
        ShopSubCategory all;
        all.icon = sold.front()->icon;
        for (const EntityData* row : sold) all.entetys.push_back(row->id);
        category.SubCategories = {all};
    }
    std::erase_if(Categories, [](const ShopCategory& category) { return category.SubCategories.empty(); });
}

void ShopWindow::OnEnabled() {
    WindowBase::OnEnabled();
    TabItem::onClick.Add(this, &ShopWindow::OnTabClick);
}

void ShopWindow::OnDisabled() {
    TabItem::onClick.Remove(this, &ShopWindow::OnTabClick);
    WindowBase::OnDisabled();
}

// ---- Opening and closing ----

void ShopWindow::Show(const EntityData* entity) {
    if (auto* window = GUIManager::GetWindow<ShopWindow>()) window->Init(entity);
}

void ShopWindow::Show(EntityCategory category) {
    EntityDatabase::Rows rows = EntityDatabase::instance()->GetByCategory(category);
    Show(rows.empty() ? nullptr : rows.front());
}

void ShopWindow::Init(const EntityData* entity) {
    if (!IsOpened() && !Open()) return;
    currentEntityData = entity;
    ShopSettings();
}

// Nothing can be built in a friend's town.
bool ShopWindow::TryOpen() {
    return !Categories.empty() && Player::Active() == Player::Current();
}

void ShopWindow::OnOpen() {
    WindowBase::OnOpen();
    ShopItem::ForgetLastBought();
}

void ShopWindow::OnClose() {
    if (currentCat) Player::Current()->RemoveFromNews(ItemsInShopCategoryList(*currentCat));
    closeButton->onClick.Clear();
    currentEntityData = nullptr;
    HideAllHint();
    WindowBase::OnClose();
}

void ShopWindow::ShopSettings() {
    isLoading = false;
    allTabsLoad = false;
    allItems.clear();
    items->Clear();
    tabs->Clear();
    closeButton->GetObject()->SetActive(true);
    closeButton->onClick.Clear();
    closeButton->onClick.Add(this, [this] { Close(); });
    if (currentEntityData) {
        changeCategory(currentEntityData);
    } else {
        changeCategory(currentCat, currentSubCat);
    }
}

// ---- Categories ----

void ShopWindow::changeCategory(const EntityData* entity) {
    SharedPath path = GetItemPath(entity);
    changeCategory(path ? path->Category : nullptr, path ? path->Subcategory : nullptr);
}

void ShopWindow::changeCategory(EntityCategory category) {
    for (auto tab = Categories.rbegin(); tab != Categories.rend(); ++tab) {
        for (auto list = tab->SubCategories.rbegin(); list != tab->SubCategories.rend(); ++list) {
            if (list->entetys.empty()) continue;
            const EntityData* first = EntityDatabase::instance()->Item(list->entetys.front());
            if (first && first->Category() == category) return changeCategory(&*tab, &*list);
        }
    }
    changeCategory(nullptr, nullptr);
}

void ShopWindow::changeCategory(const ShopCategory* category, const ShopSubCategory* subCategory) {
    if (!category) category = &Categories.front();
    if (!subCategory) subCategory = &category->SubCategories.front();
    isLoading = true;
    bool isOtherList = std::exchange(currentSubCat, subCategory) != subCategory;
    currentCat = category;
    currentCatNo = int(category - Categories.data());
    titleText->text = Extensions::Localize(category->name);
    StopRoutines(this);
    FillTabs(currentCatNo);
    if (subCategorySwitcher) {
        subCategorySwitcher->ElementsActive(category->SubCategories.size() > 1);
        subCategorySwitcher->Init(
            subCategory->icon, [this] { StepSubCategory(1); }, [this] { StepSubCategory(-1); });
    }

    allItems.clear();
    std::vector<RowData> rows;
    int shown = -1;
    for (const EntityData* row : FillItems(subCategory->entetys)) {
        if (row == currentEntityData) shown = int(rows.size());
        rows.push_back(std::make_shared<ShopItem::Info>(row, row == currentEntityData));
    }
    items->Set(rows, true);
    if (shown >= 0) {
        items->ScrollTo(shown);
        currentEntityData = nullptr;
    }
    SetNewCountText();
    isLoading = false;
    OnAllItemsLoad();
    OnCategoryChanged();
    if (isOtherList) OnSubcategoryChanged();
}

void ShopWindow::StepSubCategory(int step) {
    int count = int(currentCat->SubCategories.size());
    int number = int(currentSubCat - currentCat->SubCategories.data());
    changeCategory(currentCat, &currentCat->SubCategories[std::size_t((number + step + count) % count)]);
}

std::vector<const EntityData*> ShopWindow::FillItems(const std::vector<int>& entities) {
    // No two rows have the same key, however large their numbers are.
    std::map<std::pair<float, int>, const EntityData*> sorted;
    for (int id : entities) {
        const EntityData* row = EntityDatabase::instance()->Item(id);
        if (!row || row->shopPacks.empty()) continue;
        const EntityBuildData* pack = row->GetPack();
        int level = pack ? pack->level : row->shopPacks.front().level;
        bool isForSale = EntityHelper::Buyable(row).Type == EntityData::CanBuyResult::Success;
        float place = float(id) / 1000 + float(level) + (isForSale ? 0.0f : 100.0f);
        sorted.emplace(std::pair(place, id), row);
    }
    std::vector<const EntityData*> rows;
    for (const auto& [key, row] : sorted) rows.push_back(row);
    return rows;
}

// ---- Tabs and what is new ----

void ShopWindow::FillTabs(int selected) {
    countOfNew = 0;
    for (int i = 0; i < int(Categories.size()); ++i) {
        const ShopCategory& category = Categories[std::size_t(i)];
        int count = Player::Current()->NewsInList(ItemsInShopCategoryList(category));
        countOfNew += count;
        auto tab = tabs->Cell<TabItem>(i);
        if (allTabsLoad) {
            tab->Reset(i == selected, count);
        } else {
            tab->Init(category.icon, count, i == selected, i);
        }
    }
    allTabsLoad = true;
}

void ShopWindow::SetNewCountText() {
    if (!newInShopCountText) return;
    newInShopCountText->text = std::to_string(countOfNew);
    newInShopCountText->GetObject()->GetParent()->SetActive(countOfNew > 0);
}

void ShopWindow::OnTabClick(int category) {
    // Other windows have tabs too.
    if (!IsOpened() || category < 0 || category >= int(Categories.size())) return;
    Player::Current()->RemoveFromNews(ItemsInShopCategoryList(*currentCat));
    changeCategory(&Categories[std::size_t(category)], nullptr);
}

int ShopWindow::GetCountOfNew() const {
    int count = 0;
    for (const ShopCategory& category : Categories) {
        count += Player::Current()->NewsInList(ItemsInShopCategoryList(category));
    }
    return count;
}

std::vector<int> ShopWindow::ItemsInShopCategoryList(const ShopCategory& category) {
    std::vector<int> ids;
    for (const ShopSubCategory& list : category.SubCategories) {
        ids.insert(ids.end(), list.entetys.begin(), list.entetys.end());
    }
    return ids;
}

// ---- For those who lead the player ----

ShopWindow::SharedPath ShopWindow::GetItemPath(const EntityData* entity) const {
    if (!entity) return nullptr;
    for (int i = int(Categories.size()) - 1; i >= 0; --i) {
        const ShopCategory& category = Categories[std::size_t(i)];
        for (int k = int(category.SubCategories.size()) - 1; k >= 0; --k) {
            const ShopSubCategory& list = category.SubCategories[std::size_t(k)];
            if (Extensions::Contains(list.entetys, entity->id)) {
                return std::make_shared<ShopItemPath>(ShopItemPath{i, &category, k, &list, entity});
            }
        }
    }
    return nullptr;
}

bool ShopWindow::IsCategorySelected(const SharedPath& path) const {
    return path && path->Category == currentCat;
}

bool ShopWindow::IsSubcatSelected(const SharedPath& path) const {
    return path && path->Subcategory == currentSubCat;
}

SceneObject* ShopWindow::GetCategoryObject(const SharedPath& path) const {
    const auto& elements = tabs->ActiveElements();
    if (!path || path->CategoryIndex >= int(elements.size())) {
        Log::Error("GetCategoryObject returned null value!");
        return nullptr;
    }
    return elements[std::size_t(path->CategoryIndex)]->GetComponent<TabItem>()->myButton->GetObject();
}

SceneObject* ShopWindow::GetSubcategoryObject(const SharedPath& path) const {
    if (!subCategorySwitcher || !IsCategorySelected(path) || IsSubcatSelected(path)) return nullptr;
    return subCategorySwitcher->Next()->GetObject();
}

SceneObject* ShopWindow::GetItemObject(const SharedPath& path, bool forced) const {
    if (!IsSubcatSelected(path)) return nullptr;
    PooledScrollPanelItem* cell = items->Find(
        [&path](const RowData& data) {
            return static_cast<ShopItem::InfoBase*>(data.get())->Data() == path->Item;
        },
        forced);
    return cell ? cell->GetObject() : nullptr;
}

// ---- Cells ----

void ShopWindow::OnItemShow(PooledScrollPanelItem* item) {
    allItems.push_back(static_cast<ShopItem*>(item));
}

void ShopWindow::OnItemHide(PooledScrollPanelItem* item) {
    std::erase_if(allItems, [item](const Ref<ShopItem>& cell) { return cell.Get() == item; });
}

void ShopWindow::OnScrolled(Vector2) {
    scroller->inertia = true;
}

void ShopWindow::HideAllHint() {
    for (const Ref<ShopItem>& cell : std::vector(allItems)) {
        if (cell) cell->HideHint();
    }
}

void ShopWindow::HideCloseShop() {
    closeButton->GetObject()->SetActive(false);
}

const Sprite* ShopWindow::GetPriceSprite(SpritesEnum name) {
    const std::vector<const Sprite*>& sprites = current->priceImages;
    auto index = std::size_t(name);
    return index < sprites.size() ? sprites[index] : sprites.front();
}
