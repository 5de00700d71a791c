#pragma once

#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Static.h"
#include "engine/base/Vector2.h"
#include "game/Scripts/GUI/Windows/Shop/ShopCategory.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class EntityData;
class GroupLayoutPool;
class Label;
class PooledScrollPanel;
class PooledScrollPanelItem;
class ScrollView;
class ShopItem;
class ShopSubCategoryItem;

// Where a building type is sold.
struct ShopItemPath {
    int CategoryIndex = 0;
    const ShopCategory* Category = nullptr;
    int SubcategoryIndex = 0;
    const ShopSubCategory* Subcategory = nullptr;
    const EntityData* Item = nullptr;
};

// Where the player buys buildings, fields, animals and decorations: they are dragged from the list onto the
// map.
class ShopWindow : public WindowBase {
public:
    enum class SpritesEnum { People, Timer, MaxPeople };
    using SharedPath = std::shared_ptr<const ShopItemPath>;

    inline static Static<Event<>> OnCategoryChanged;
    inline static Static<Event<>> OnSubcategoryChanged;
    inline static Static<Event<>> OnAllItemsLoad;

    Ref<Button> closeButton;
    Ref<GroupLayoutPool> tabs;
    Ref<PooledScrollPanel> items;
    // People, time, limit of people.
    std::vector<const Sprite*> priceImages;
    Ref<Label> newInShopCountText;
    Ref<Label> titleText;
    Ref<ScrollView> scroller;
    Ref<ShopSubCategoryItem> subCategorySwitcher;
    std::vector<ShopCategory> Categories;

    static Ref<ShopWindow> instance() { return current; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Where the player was last, or at the building type.
    static void Show(const EntityData* entity = nullptr);
    // At the first type of the category.
    static void Show(EntityCategory category);
    static const Sprite* GetPriceSprite(SpritesEnum name);

    void Init(const EntityData* entity);
    void changeCategory(const EntityData* entity);
    void changeCategory(EntityCategory category);
    // None are the first ones.
    void changeCategory(const ShopCategory* category, const ShopSubCategory* subCategory);

    // ---- For those who lead the player ----
    // None when the type isn't sold.
    SharedPath GetItemPath(const EntityData* entity) const;
    bool IsCategorySelected(const SharedPath& path) const;
    bool IsSubcatSelected(const SharedPath& path) const;
    // What to tap to get there; none when it is shown already.
    SceneObject* GetCategoryObject(const SharedPath& path) const;
    SceneObject* GetSubcategoryObject(const SharedPath& path) const;
    // The cell itself, scrolled into sight; unforced, none when it is out of it.
    SceneObject* GetItemObject(const SharedPath& path, bool forced = true) const;

    int GetCountOfNew() const;
    void HideAllHint();
    void HideCloseShop();
    static std::vector<int> ItemsInShopCategoryList(const ShopCategory& category);
    // Those that can be bought first, each part by level and number.
    static std::vector<const EntityData*> FillItems(const std::vector<int>& entities);

protected:
    // With nothing for sale it stays closed.
    bool TryOpen() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void BuildCategories();
    void ShopSettings();
    void FillTabs(int selected);
    void SetNewCountText();
    void OnTabClick(int category);
    void StepSubCategory(int step);
    void OnItemShow(PooledScrollPanelItem* item);
    void OnItemHide(PooledScrollPanelItem* item);
    void OnScrolled(Vector2 position);

    inline static Instance<ShopWindow> current;
    // Those that the panel shows at present.
    std::vector<Ref<ShopItem>> allItems;
    const ShopCategory* currentCat = nullptr;
    const ShopSubCategory* currentSubCat = nullptr;
    int currentCatNo = 0;
    // To be scrolled to.
    const EntityData* currentEntityData = nullptr;
    bool allTabsLoad = false;
    int countOfNew = 0;
};
