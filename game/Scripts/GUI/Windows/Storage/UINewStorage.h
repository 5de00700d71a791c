#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/base/Static.h"
#include "engine/scene/Routine.h"
#include "game/Scripts/GUI/Windows/Storage/StorageCategories.h"
#include "sdk/Scripts/GUI/WindowBase.h"

class Button;
class EntityModeSwitcher;
class GUIList;
class GroupLayoutPool;
class Image;
class Label;
class UILoadGoods;
class UIValueSlider;

// What lies in one of the player's storages. Other windows let the player choose goods in it.
class UINewStorage : public WindowBase {
public:
    enum class StorageMode { Browsing, Selecting };
    using Action = std::function<void()>;
    using Storage = PlayerItems::Storage;
    using ItemLimiter = std::function<int(const ItemData*)>;
    using PriceCalculator = std::function<SharedItem(const SharedItem&)>;
    // How many of the item are promised elsewhere; the given stack doesn't count.
    using LoadedCount = std::function<int(const ItemData*, const SharedItem&)>;

    Ref<Button> closeButton;
    Ref<Button> extendButton;
    Ref<GUIList> items;
    Ref<GroupLayoutPool> tabs;
    Ref<UIValueSlider> progressBar;
    Ref<Button> leftButton;
    Ref<Button> rightButton;
    Ref<Label> storeName;
    Ref<Image> storeIcon;
    std::vector<const Sprite*> tabImagesStart;
    std::vector<const Sprite*> tabImagesEnd;
    const Sprite* tabImageMid = nullptr;
    Ref<EntityModeSwitcher> storeModeSwitch;
    Ref<UILoadGoods> loadGoodsWindow;
    std::vector<StorageCategories> Categories;

    // None while the window is closed.
    static Storage* TargetStorage() { return target; }

    void Fields(FieldVisitor& fields) override;
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // None is the first storage.
    static UINewStorage* Show(Storage* storage);
    using WindowBase::Open;
    bool Open(EntityBase* entity) override;
    Action WayBack() override;
    // Lets the player choose what the stack holds, and how many.
    static UINewStorage* GetItem(const SharedItem& item, Action onSelected, Action onCanceled = {},
                                 ItemLimiter itemLimiter = {}, PriceCalculator priceCalculator = {},
                                 LoadedCount loadedCount = {});
    StorageMode Mode() const { return mode; }
    void SetMode(StorageMode value);
    void SwitchStorage(int number);
    // None is the first that has a place for what is stored here.
    void ChangeCategory(const StorageCategories* category);
    void ExtendStorage();

protected:
    void OnOpen() override;
    void OnClose() override;
    void OnAnimatorFinish() override;

private:
    void ShowStorage();
    void OnTabClick(int number);
    void FillTabs(int selected);
    const Sprite* TabImage(int tab, int count) const;
    void FillItems();
    Routine LoadItems(std::vector<const EntityData*> buildings, ItemList stacks);
    int StorageIndex() const;
    void RefreshStorageSwitchButtons();
    void ShowFillAnimation(int from, int to);
    Routine Fill(int from, int to);
    void ShowUpdateAnimation(int from, int to);
    Routine Grow(int from, int to);
    void OnStorageUpdate(Storage* storage, MapObject*);

    inline static Static<Storage*> target;
    StorageMode mode = StorageMode::Browsing;
    const StorageCategories* currentCategory = nullptr;
    RoutineHandle loadItemRoutine;
    RoutineHandle animRoutine;
    // What the bar showed when the storage was last looked at.
    std::map<const Storage*, int> lastFill;
};
