#pragma once

#include <functional>
#include <memory>

#include "engine/base/Color.h"
#include "engine/base/Static.h"
#include "engine/base/Vector2.h"
#include "engine/interface/PointerEvents.h"
#include "engine/scene/Routine.h"
#include "sdk/Scripts/GUI/PooledScrollPanelItem.h"

class Button;
class EntityBuilder;
class EntityData;
class Image;
class Label;
class RectangleNode;
class ScrollView;
class ShopHint;

// A building type in the shop. Dragged out of the list it becomes a building site under the finger.
class ShopItem : public PooledScrollPanelItem,
                 public IPointerClick,
                 public IBeginDrag,
                 public IDrag,
                 public IEndDrag {
public:
    // What the list knows of a row.
    class InfoBase {
    public:
        // Draws the player's eye to it when it is shown.
        bool Pump = false;

        InfoBase(const EntityData* entity, bool pump) : Pump(pump), data(entity) {}
        virtual ~InfoBase() = default;
        const EntityData* Data() const { return data; }

    private:
        const EntityData* data;
    };
    class Info : public InfoBase {
    public:
        using InfoBase::InfoBase;
    };
    class ShopItemInfo;

    // A share of the screen's width. Further to the right the building leaves the list.
    static constexpr float popTreshold = 0.25f;
    // How far the cell follows the finger before.
    static constexpr Vector2 dragDelta{2, 0.1f};

    Ref<Image> image;
    Ref<SceneObject> newBuildingImage;
    Ref<Label> priceText;
    Ref<Image> coinImage;
    Ref<Label> countText;
    Ref<Label> nameText;
    Ref<Label> descriptionText;
    Ref<Button> infoButton;
    Ref<Label> saledText;
    Ref<Image> bg;
    Color passiveColor = Color::White();
    Ref<Label> profitText;
    // How many people it brings.
    Ref<Label> bonusText;
    Ref<ShopHint> shopHint;
    Ref<RectangleNode> dragger;

    void Fields(FieldVisitor& fields) override;
    void OnEnabled() override;
    void OnShow() override;

    void Init(const std::shared_ptr<ShopItemInfo>& info);
    void Init(const EntityData* row);
    const EntityData* Entity() const { return entity; }
    bool Active() const { return isActive; }
    void ShowInfo(std::function<void()> reload);
    void HideHint();

    void OnPointerClick(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

    // The next one is offered once a building has been put down.
    static void EntityBuilder_OnGlobalBuilt(EntityBuilder* site, bool isConfirmed);
    static void OpenShop(const EntityData* row);
    static void ForgetLastBought() { lastBought = nullptr; }
    static void InitStatics();

private:
    void SetActive(bool value);
    void CanNotBuy(const ShopItemInfo& info);
    void ShowSoldOut();
    void SetItemDescription(const ShopItemInfo& info);
    void ShowAnimation();
    // At which the player may have one more; 0 when never.
    int NextLevel() const;
    Routine Attention();
    Routine Return();
    void PopOut(PointerEvent& event);
    ScrollView* Scroller();

    inline static Static<const EntityData*> lastBought;
    // The shop has been opened again since something was dragged out.
    inline static Static<bool> openShop;

    const EntityData* entity = nullptr;
    // The player has none of these in storage.
    bool takeMoney = true;
    bool isActive = false;
    bool isDragging = false;
    // Since the last step of a drag.
    bool isReturning = false;
    RoutineHandle returning;
    Ref<ScrollView> scroller;
};
