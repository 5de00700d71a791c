#include "game/Scripts/GUI/Windows/Shop/ShopItem.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Image.h"
#include "engine/interface/Label.h"
#include "engine/interface/RectangleNode.h"
#include "engine/interface/ScrollView.h"
#include "engine/view/Material.h"
#include "engine/view/View.h"
#include "game/Scripts/GUI/SoaringText.h"
#include "game/Scripts/GUI/SpriteToggle.h"
#include "game/Scripts/GUI/TweenScaleMulti.h"
#include "game/Scripts/GUI/Windows/Shop/ShopHint.h"
#include "game/Scripts/GUI/Windows/Shop/ShopItemInfo.h"
#include "game/Scripts/GUI/Windows/Shop/ShopWindow.h"
#include "game/Scripts/GUI/Windows/Shop/UIConfirmBuyEntity.h"
#include "game/Tovrana/Population.h"
#include "sdk/Examples/Database/ItemData.h"
#include "sdk/Scripts/Drawing/Materials.h"
#include "sdk/Scripts/Entities/Behaviours/EntityBuilder.h"
#include "sdk/Scripts/Entities/Behaviours/EntityRoadBuilder.h"
#include "sdk/Scripts/Entities/EntitiesController.h"
#include "sdk/Scripts/Entities/EntityHelper.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/GUI/PooledScrollPanel.h"
#include "sdk/Scripts/Game/GameCamera.h"
#include "sdk/Scripts/Tools/SceneExtensions.h"
#include "sdk/Scripts/User/Player.h"

using CanBuyResult = EntityData::CanBuyResult;

ShopItem::ShopItemInfo::ShopItemInfo(const EntityData* row)
    : InfoBase(row, false),
      Name(Extensions::CapitalLocalize(row->name)),
      Pack(row->GetPack()),
      FinalPack(row->GetPackLast()),
      InfoButtonActive(row->Category() != EntityCategory::Decoration),
      Buyable(EntityHelper::Buyable(row)) {}

void ShopItem::InitStatics() {
    EntityBuilder::OnGlobalConfirm.Add(&ShopItem::EntityBuilder_OnGlobalBuilt);
}

void ShopItem::Fields(FieldVisitor& fields) {
    PooledScrollPanelItem::Fields(fields);
    fields("image", image)("newBuildingImage", newBuildingImage)("priceText", priceText);
    fields("coinImage", coinImage)("countText", countText)("nameText", nameText);
    fields("descriptionText", descriptionText)("infoButton", infoButton)("saledText", saledText)("bg", bg);
    fields("passiveColor", passiveColor)("profitText", profitText)("bonusText", bonusText);
    fields("shopHint", shopHint)("dragger", dragger);
}

void ShopItem::OnEnabled() {
    // It may have been scrolled out of sight while it was dragged, or on its way back.
    returning.Stop();
    dragger->SetOwnPosition({});
    TweenScaleMulti::Begin(dragger->GetObject(), 0.2f, Vector3::One(),
                           {Vector3::One() * 0.1f, Vector3::One() * 1.1f, Vector3::One()});
}

// ---- What it shows ----

void ShopItem::OnShow() {
    auto info = std::static_pointer_cast<InfoBase>(Data());
    Init(info->Data());
    if (info->Pump) ShowAnimation();
}

void ShopItem::Init(const EntityData* row) {
    Init(std::make_shared<ShopItemInfo>(row));
}

void ShopItem::Init(const std::shared_ptr<ShopItemInfo>& info) {
    entity = info->Data();
    takeMoney = Player::Current()->Entities->GetEntitiesInStorage(entity->id).empty();
    bool isForSale = info->Buyable == CanBuyResult::Success;
    image->sprite = entity->icon;
    nameText->text = info->Name;
    if (shopHint) shopHint->Hide();
    descriptionText->GetObject()->SetActive(false);
    newBuildingImage->SetActive(false);
    saledText->GetObject()->SetActive(false);
    priceText->GetObject()->SetActive(true);
    coinImage->GetObject()->SetActive(true);
    bool isInfoHidden =
        !info->InfoButtonActive || (entity->Category() == EntityCategory::Clicker && !isForSale);
    infoButton->GetObject()->SetActive(!isInfoHidden);
    infoButton->onClick.Clear();
    infoButton->onClick.Add(this, [this, info] { ShowInfo([this, info] { Init(info); }); });
    if (profitText) profitText->GetObject()->GetParent()->SetActive(false);
    int people = Population::GetPopulationInfo(entity).Value;
    bonusText->text = std::to_string(people);
    bonusText->GetObject()->GetParent()->SetActive(people > 0);
    SetActive(isForSale);
    if (isForSale) {
        SetItemDescription(*info);
    } else {
        CanNotBuy(*info);
    }
}

void ShopItem::SetActive(bool value) {
    isActive = value;
    image->material = Materials::Get(value ? MaterialType::UINormal : MaterialType::Grayscale);
    if (auto toggle = priceText->GetObject()->GetParent()->GetComponent<SpriteToggle>())
        toggle->SetActive(value);
    bg->color = value ? Color::White() : passiveColor;
}

void ShopItem::CanNotBuy(const ShopItemInfo& info) {
    countText->GetObject()->SetActive(false);
    if (entity->shopPacks.empty()) {
        Log::Error("Shop pack for " + entity->name + " does not exists");
        return ShowSoldOut();
    }
    const EntityBuildData& last = entity->shopPacks.back();
    CanBuyResult reason = info.Buyable;
    bool isForLater = Extensions::CheckFlag(reason, CanBuyResult::FailInsufficientLevel) ||
                      Extensions::CheckFlag(reason, CanBuyResult::FailLimitReached);
    if (isForLater && Player::Current()->level() >= last.level) return ShowSoldOut();
    std::string format;
    int level = entity->shopPacks.front().level;
    if (isForLater) {
        format = Extensions::Localize("FailInsufficientLevel");
        level = (info.FinalPack ? *info.FinalPack : last).level;
    } else {
        for (const std::string& part : Text::Split(info.Buyable.Message, ',')) {
            format += Extensions::Localize(Text::Trimmed(part)) + " ";
        }
    }
    priceText->GetObject()->SetActive(false);
    coinImage->GetObject()->SetActive(false);
    descriptionText->GetObject()->SetActive(true);
    descriptionText->text = Text::Format(format, {std::to_string(level)});
}

void ShopItem::ShowSoldOut() {
    infoButton->GetObject()->SetActive(false);
    saledText->GetObject()->SetActive(true);
    saledText->text = Extensions::Localize("FailLimitReached");
    priceText->GetObject()->SetActive(false);
    coinImage->GetObject()->SetActive(false);
}

void ShopItem::SetItemDescription(const ShopItemInfo& info) {
    SharedItem price = EntityHelper::Price(entity);
    priceText->GetObject()->SetActive(takeMoney);
    coinImage->GetObject()->SetActive(takeMoney);
    priceText->text = std::to_string(price->Count);
    if (price->Data()) coinImage->sprite = price->Data()->icon;
    newBuildingImage->SetActive(Player::Current()->IsNewBuilding(entity->id));
    bool isLimited = info.FinalPack && info.FinalPack->maxSelfCount > 0;
    countText->GetObject()->SetActive(isLimited);
    if (isLimited) {
        countText->text =
            std::to_string(EntityHelper::Count(entity)) + "/" + std::to_string(info.FinalPack->maxSelfCount);
    }
}

void ShopItem::ShowInfo(std::function<void()> reload) {
    Ref<ShopWindow> shop = ShopWindow::instance();
    if (shop) shop->HideAllHint();
    if (shopHint) shopHint->Init(entity);
    infoButton->onClick.Clear();
    infoButton->onClick.Add(this, std::move(reload));
}

void ShopItem::HideHint() {
    if (!shopHint || !shopHint->GetObject()->IsActive()) return;
    shopHint->GetObject()->SetActive(false);
    Init(entity);
}

void ShopItem::ShowAnimation() {
    CanBuyResult reason = entity->CanBuy(Player::Current());
    if (Extensions::CheckFlag(reason, CanBuyResult::FailLimitReached) ||
        Extensions::CheckFlag(reason, CanBuyResult::FailInsufficientLevel)) {
        if (int level = NextLevel(); level > 0) SoaringText::SayLevel(level, 0);
    }
    StartRoutine(this, Attention());
}

int ShopItem::NextLevel() const {
    int owned = EntityHelper::Count(entity);
    auto next = std::ranges::find_if(
        entity->shopPacks, [owned](const EntityBuildData& pack) { return pack.maxSelfCount > owned; });
    return next == entity->shopPacks.end() ? 0 : next->level;
}

Routine ShopItem::Attention() {
    co_await Seconds(0.5f);
    // About its middle, so that the list doesn't cut it.
    TweenScaleMulti::Begin(dragger->GetObject(), 0.5f, Vector3::One(),
                           {{1, 1, 1}, {0.95f, 0.95f, 1}, {1.1f, 1.1f, 1}, {1, 1, 1}});
}

// ---- Out of the list, onto the map ----

ScrollView* ShopItem::Scroller() {
    if (!scroller) scroller = GetObject()->GetComponentInParent<ScrollView>();
    return scroller;
}

void ShopItem::OnPointerClick(PointerEvent&) {
    newBuildingImage->SetActive(false);
}

void ShopItem::OnBeginDrag(PointerEvent& event) {
    isDragging = true;
    Scroller()->OnBeginDrag(event);
}

void ShopItem::OnDrag(PointerEvent& event) {
    if (!isDragging) return;
    Ref<ShopWindow> shop = ShopWindow::instance();
    if (shop) shop->HideAllHint();
    Scroller()->OnDrag(event);
    bool isForbidden =
        GameCamera::IsRestricted(MapRestrictions::UI) && GameCamera::CheckUINoChild(GetObject());
    if (!isActive || isForbidden) return;
    returning.Stop();
    isReturning = false;
    if (event.position.x / View::Size().x > popTreshold) return PopOut(event);
    Vector2 offset = (event.position - event.pressPosition) / Canvas::Of(GetObject())->Scale();
    float way = std::copysign(std::pow(std::abs(offset.x), 0.65f), offset.x);
    dragger->SetOwnPosition({way * dragDelta.x, offset.y * dragDelta.y});
}

void ShopItem::PopOut(PointerEvent& event) {
    openShop = false;
    OnEndDrag(event);
    returning.Stop();
    dragger->SetOwnPosition({});
    lastBought = entity;
    if (entity->Category() == EntityCategory::Road) {
        EntityRoadBuilder::CreateDraggable(entity);
    } else if (auto* confirmation = GUIManager::GetWindow<UIConfirmBuyEntity>()) {
        confirmation->StartBuy(entity, takeMoney);
    }
    if (auto* shop = GUIManager::GetWindow<ShopWindow>()) shop->Close();
}

void ShopItem::OnEndDrag(PointerEvent& event) {
    if (!isDragging) return;
    Scroller()->OnEndDrag(event);
    isDragging = false;
    if (!isActive || isReturning) return;
    isReturning = true;
    returning = StartRoutine(this, Return());
}

Routine ShopItem::Return() {
    while (dragger->OwnPosition().Length() > 0.1f) {
        dragger->SetOwnPosition(dragger->OwnPosition() * 0.1f);
        co_await NextFrame();
    }
    dragger->SetOwnPosition({});
}

void ShopItem::EntityBuilder_OnGlobalBuilt(EntityBuilder* site, bool isConfirmed) {
    if (!lastBought) return;
    if (GameCamera::IsRestricted(MapRestrictions::UI)) {
        lastBought = nullptr;
    } else if (isConfirmed && site->Entity() == lastBought) {
        OpenShop(lastBought);
    }
}

void ShopItem::OpenShop(const EntityData* row) {
    if (openShop || EntityHelper::Buyable(row).Type != CanBuyResult::Success) return;
    openShop = true;
    ShopWindow::Show(row);
}
